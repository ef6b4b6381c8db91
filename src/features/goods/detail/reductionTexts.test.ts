/*
 * Feeds rules through the `fullReduction` contract and compares the finished lines, so reading and
 * wording are tested together.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { fullReduction } from '../detailContract'
import { reductionTexts } from './reductionTexts'

const coupons = [
  { type: 'discount', discount: '9.00' },
  { type: 'reward', money: '5.00' },
]

// Type 0 counts money and type 1 pieces, so a limit of '3.00' reads 3件. Rules may also come as an
// object with numbered keys. A rule that brings nothing leaves no line.
test.each([
  {
    type: 0,
    rules: [
      { limit: 100, discount_money: 10 },
      { limit: 200, discount_money: 30, free_shipping: 1 },
    ],
    texts: ['满减：满100.00元减10元；满200.00元减30元', '包邮：满200.00元包邮'],
  },
  { type: 1, rules: { 1: { limit: '3.00', discount_ratio: 9.5 } }, texts: ['满减：满3件打9.5折'] },
  {
    type: 0,
    rules: [{ limit: 100, point: 50, coupon_data: coupons, coupon_num: [1, 2] }],
    texts: ['满送：满100.00元送50积分、送1张9折优惠券、送2张5元优惠券'],
  },
  { type: 0, rules: [{ limit: 100, point: null, free_shipping: 0 }], texts: [] },
])('a full reduction reads $texts', ({ type, rules, texts }) => {
  const reduction = readAs({ type, rule_json: rules }, fullReduction.data)
  // If the contract yields no reduction, `&&` hands that on to the comparison, which then fails.
  expect(reduction && reductionTexts(reduction).map(({ name, text }) => `${name}：${text}`)).toEqual(texts)
})
