/*
 * These tests check the card and day functions without mounting a screen. The orders go through
 * `readAs` and the contract first, as raw answers, so the cards also get what the contract makes
 * of absent or null fields.
 */
import { expect, test } from 'vitest'
import { agencyOrderPage, salesmanOrderPage } from '@/features/staff/orderContract'
import { readAs } from '@/platform/json'
import { agencyCard, cappedBadge, salesmanCard } from './saleCard'
import { daysOf } from './saleDays'

/**
 * The amounts differ, so that 4.00 can only be the third level's. The empty second name is what
 * `agencyCard` must filter out.
 */
const earners = {
  one_salesman_name: '何淑婷',
  one_commission: '1.00',
  two_salesman_name: '',
  two_commission: '2.00',
  three_salesman_name: '林晓',
  three_commission: '4.00',
}

function salesmanOrder(login_level: number | undefined) {
  const [order] =
    readAs(
      { data: [{ login_level, ...earners, salesmanOrder: [{ ...earners, promotion_label: 'seckill' }] }] },
      salesmanOrderPage.data,
    )?.data ?? []
  if (!order) throw new Error('The order was not read')
  return order
}

function agencyOrder(fields: object, goods_attr = '') {
  const [order] =
    readAs({ data: [{ ...fields, orderGoods: [{ ...earners, goods_attr }] }] }, agencyOrderPage.data)?.data ??
    []
  if (!order) throw new Error('The order was not read')
  return order
}

// Level 2 cuts the list with `slice(1)`, which leaves two entries. At level 3 a single total
// remains, and it loses the prefix 三级.
test.each([
  [1, ['一级合计提成', '二级合计提成', '三级合计提成']],
  [2, ['二级合计提成', '三级合计提成']],
  [3, ['合计提成']],
  // A salesman of an unknown level sees least.
  [undefined, ['合计提成']],
])('a salesman of level %s sees what that level and those below it earn', (level, labels) => {
  const { totals, lines } = salesmanCard(salesmanOrder(level), '提成')
  expect(totals.map(({ label }) => label)).toEqual(labels)
  expect(totals.at(-1)?.money).toBe('4.00')
  expect(lines[0]?.earners).toHaveLength(labels.length)
  expect(lines[0]?.commission).toBe('秒杀提成')
})

// An empty word falls back to 佣金. With 5 and 0, the second level is left out, while the third gets
// its prefix because somebody above also earns.
test.each([
  [0, 0, ['合计佣金 4.50']],
  [5, 0, ['一级合计佣金 5.00', '三级合计佣金 4.50']],
  [0, 2, ['二级合计佣金 2.00', '三级合计佣金 4.50']],
])('the national agent sees totals of %s and %s above the salesman', (one, two, expected) => {
  const order = agencyOrder({
    total_one_commission: one,
    total_two_commission: two,
    total_three_commission: 4.5,
  })
  expect(agencyCard(order, '').totals.map(({ label, money }) => `${label} ${money}`)).toEqual(expected)
})

test('a card without some of its data says so, or leaves them out', () => {
  // Null gives the placeholder, but an empty name stays empty.
  const card = agencyCard(agencyOrder({ salesman_name: null }), '')
  expect(card.salesman).toBe('暂无业务员')
  expect(card.lines[0]).toMatchObject({ factory: '暂无', specs: '暂无', commission: '普通提成' })
  expect(card.lines[0]?.earners.map(({ name }) => name)).toEqual(['何淑婷', '林晓'])
  expect(agencyCard(agencyOrder({ salesman_name: '' }, '{"attr_factory":"示例药业"}'), '')).toMatchObject({
    salesman: '',
    lines: [{ factory: '示例药业', specs: '' }],
  })
})

test('a badge has at most two digits', () => {
  // 99 is already capped, and undefined becomes NaN, which shows as nothing.
  expect([120, 99, 98, 0, undefined].map(cappedBadge)).toEqual(['99+', '99+', 98, '', ''])
})

test('the days of this month end with its last day', () => {
  // 2028 is a leap year, so February must end on the 29th.
  const today = '2028-02-05'
  expect(daysOf('month', today)).toEqual(['2028-02-01', '2028-02-29'])
  expect(daysOf('today', today)).toEqual(['2028-02-05', '2028-02-05'])
  expect(daysOf('2027-11~2028-02', today)).toEqual(['2027-11-01', '2028-02-29'])
})
