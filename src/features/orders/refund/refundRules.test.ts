import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noOrderGoods } from '../contract'
import { refundDetail, type RefundRecord } from './contract'
import { countUnits, orderLine, refundRows } from './refundRules'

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
test.each([
  ['refunded', { refund_status: 3, refund_real_money: '60', refund_apply_money: '80' }, '￥60'],
  ['refunded without a sum', { refund_status: 3, refund_real_money: '0', refund_apply_money: '80' }, '￥80'],
  ['asked for', { refund_status: 1, refund_real_money: '60', refund_apply_money: '80' }, '￥80'],
  ['without any money', { refund_status: 3, refund_real_money: '0', refund_apply_money: '0' }, undefined],
])('a refund that is %s shows its money', (_, fields, expected) => {
  expect(refundRows(refund(fields)).find(({ label }) => label === '退款金额：')?.value).toBe(expected)
})
