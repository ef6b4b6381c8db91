/*
 * Sets several member prices against a discount to 80.00: an equal price already removes the chip,
 * but 0.00 doesn't count as a lower one.
 */
import { expect, test } from 'vitest'
import { noTopic } from '@/features/promotions/topic/contract'
import { offerChips } from './topicTags'

test.each([
  ['70.00', []],
  ['80.00', []],
  ['90.00', ['限时折扣']],
  ['', ['限时折扣']],
  ['0.00', ['限时折扣']],
])('for members who pay "%s" anyway, a discount to 80.00 has the chips %j', (member_price, chips) => {
  expect(offerChips({ ...noTopic, promotion_type: 1, discount_price: '80.00', member_price })).toEqual(chips)
})
