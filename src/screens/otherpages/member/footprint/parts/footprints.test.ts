/*
 * Checks the two helpers behind the viewed goods: the choice of price and badge, and the days
 * written above the list.
 */
import { expect, test } from 'vitest'
import { dayHeadings, viewedPrice } from './footprints'

// The member badge wins over the promotion, even at an equal price: 9.5 and 9.50 are compared as
// numbers. A member price of 12.00 is above 10.00, so the promotion's badge is left.
test.each([
  ['10.00', '9.50', '', '9.50', '会员价'],
  ['9.5', '9.50', '1', '9.5', '会员价'],
  ['10.00', '12.00', '1', '10.00', '折扣'],
  ['10.00', '0.00', '0', '10.00', undefined],
  ['10.00', '', '', '10.00', undefined],
])(
  'a price of %s, for members %s, with promotion "%s" shows as %s with the badge %s',
  (discount_price, member_price, promotion_type, price, text) => {
    const shown = viewedPrice({ discount_price, member_price, promotion_type })
    expect([shown.price, shown.badge?.text]).toEqual([price, text])
  },
)

test('each day is written once, above its first goods', () => {
  const time = (day: number, hour: number) => ({ browse_time: new Date(2026, 2, day, hour).getTime() / 1000 })
  // The last goods are from the first day again and still get '', because that day has been
  // written already.
  expect(dayHeadings([time(5, 23), time(5, 1), time(4, 12), time(5, 0)])).toEqual([
    '2026/03/05',
    '',
    '2026/03/04',
    '',
  ])
})
