/*
 * Checks how the refund rules limit units and word prices, money and dates. `readAs` builds the
 * records from a few fields and a model, `noOrderGoods` or the `data` of `refundDetail`, so a case
 * names just the fields that matter to it.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noOrderGoods } from '../contract'
import { refundDetail, type RefundRecord } from './contract'
import { countUnits, orderLine, refundedUnits, refundRows } from './refundRules'

// A typed number is cut to whole units and then held between 0 and 3: 2.9 gives 2, and 7 gives 3.
test.each([
  ['+', 2, 3],
  ['+', 3, 3],
  ['-', 0, 0],
  ['input', 7, 3],
  ['input', 2.9, 2],
  ['input', -1, 0],
] as const)('after %s with %d, of 3 units %d go back', (action, num, expected) => {
  expect(countUnits(action, num, 3)).toBe(expected)
})

// Of 5 units with a limit of 2, 2 cost the special price of 8 and the other 3 cost 10. With a
// limit of 0 the special price is still listed, for 0 units. An empty price shows as 0.
test.each([
  [{ num: 5, discount_goods_limit: 2 }, '￥8 x 2，￥10 x 3'],
  [{ num: 5, discount_goods_limit: 0 }, '￥8 x 0，￥10 x 5'],
  [{ num: 2, discount_goods_limit: 2 }, '￥8'],
  [{ num: 2, price: '' }, '￥0'],
])('a line of a flash sale with %o costs %s', (fields, expected) => {
  const line = {
    price: 8,
    original_price: 10,
    promotion_type_name: '秒杀',
    discount_goods_limit: 2,
    ...fields,
  }
  const { rows } = orderLine(readAs(line, noOrderGoods))
  expect(rows.find(({ label }) => label === '单价：')?.value).toBe(expected)
})

const refund = (fields: object): RefundRecord => readAs(fields, refundDetail.data) ?? expect.fail()
// The sum paid back counts only at status 3 and above 0. Otherwise the sum asked for is shown, and
// with both at 0 the row is left out.
test.each([
  ['refunded', { refund_status: 3, refund_real_money: '60', refund_apply_money: '80' }, '￥60'],
  ['refunded without a sum', { refund_status: 3, refund_real_money: '0', refund_apply_money: '80' }, '￥80'],
  ['asked for', { refund_status: 1, refund_real_money: '60', refund_apply_money: '80' }, '￥80'],
  ['without any money', { refund_status: 3, refund_real_money: '0', refund_apply_money: '0' }, undefined],
])('a refund that is %s shows its money', (_, fields, expected) => {
  expect(refundRows(refund(fields)).find(({ label }) => label === '退款金额：')?.value).toBe(expected)
})

test('a refund is for all units, unless the shop says for how many', () => {
  expect(refundedUnits(refund({ num: 5, refund_num: 0 }))).toBe(5)
  expect(refundedUnits(refund({ num: 5, refund_num: 2 }))).toBe(2)
})

test('the details of a refund say how, when and why the money and points came back', () => {
  const record = {
    refund_status: 3,
    refund_type: 2,
    refund_money_type: 1,
    refund_reason: '质量问题',
    refund_apply_money: '80.50',
    refund_no: 'TK1',
    refund_action_time: Date.parse('2026-03-05T23:30+08:00') / 1000,
    refund_time: Date.parse('2026-03-07T00:05+08:00') / 1000,
    refund_remark: '外箱受潮',
    use_point: 50,
  }
  // The times are expected as the clock shows them at +08:00, the offset in which the record gives
  // them.
  expect(refundRows(refund(record)).map(({ label = '', value }) => label + value)).toEqual([
    '退款方式：退款退货',
    '退款途径：原路退款',
    '退款原因：质量问题',
    '退款金额：￥80.50',
    '退款编号：TK1',
    '申请时间：2026-03-05 23:30:00',
    '退款时间：2026-03-07 00:05:00',
    '退款说明：外箱受潮',
    '退款积分：50',
  ])
  const applied = { ...record, refund_status: 1, refund_time: 0, refund_remark: '', use_point: 0 }
  expect(refundRows(refund(applied)).map(({ label }) => label)).toEqual([
    '退款方式：',
    '退款原因：',
    '退款金额：',
    '退款编号：',
    '申请时间：',
  ])
  // The first two rows are the kind of refund and, at status 3, its channel. 3 has no text of its
  // own, so it falls back to the balance.
  const channelOf = (refund_money_type: number) =>
    refundRows(refund({ ...record, refund_type: 1, refund_money_type }))
      .slice(0, 2)
      .map(({ value }) => value)
  expect(channelOf(2)).toEqual(['仅退款', '线下退款'])
  expect(channelOf(3)).toEqual(['仅退款', '退款到余额'])
})
