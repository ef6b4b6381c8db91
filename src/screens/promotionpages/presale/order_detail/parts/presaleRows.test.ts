/*
 * Feeds one presale order, with a different amount in nearly every field, to the functions that
 * make its detail rows, and compares labels, values and their sequence. A row that took the wrong
 * field or stood in the wrong place would show up in the texts.
 */
import { expect, test } from 'vitest'
import { noPresaleOrder } from '@/features/promotions/presale/contract'
import type { DetailRow } from '@/ui/content/detailRows'
import { balanceRows, factRows, presaleMoneyRows } from './presaleRows'

/**
 * A date and time without a zone is read as local time; the result is in seconds.
 */
const at = (time: string) => new Date(`2026-03-05T${time}`).getTime() / 1000
/**
 * Deposit and final payment make up the total: 20.00 + 113.90 = 133.90.
 */
const order = {
  ...noPresaleOrder,
  order_no: 'YS1',
  create_time: at('09:07:02'),
  pay_deposit_time: at('09:08:03'),
  deposit_pay_type_name: '微信支付',
  final_pay_type_name: '余额支付',
  delivery_type_name: '物流配送',
  buyer_message: '请工作日送达',
  goods_money: '136.00',
  presale_deposit_money: '20.00',
  presale_money: '30.50',
  final_money: '113.90',
  delivery_money: '8.00',
  invoice_money: '4.08',
  invoice_rate: '3',
  invoice_delivery_money: '6.00',
  coupon_money: '5.00',
  promotion_money: '2.00',
  point_money: '1.10',
  order_money: '133.90',
  balance_deposit_money: '7.70',
  balance_final_money: '13.40',
}
const texts = (rows: DetailRow[]) => rows.map(({ label, value }) => `${label}${value}`)

test('the details of a presale order say what makes up its price, and what the balance has paid', () => {
  // The deposit counts for more than was paid: 30.50 - 20.00 gives the 10.50 taken off.
  expect(texts(presaleMoneyRows(order))).toEqual([
    '商品金额￥136.00',
    '定金膨胀-￥10.50',
    '运费￥8.00',
    '税费(3%)+￥4.08',
    '发票邮寄费+￥6.00',
    '优惠-￥2.00',
    '优惠券-￥5.00',
    '积分抵扣-￥1.10',
    '合计：￥133.90',
  ])
  // The shares of both payments are added: 7.70 + 13.40 = 21.10.
  expect(texts(balanceRows(order))).toEqual(['使用余额￥21.10'])
})

test('the details of a presale order say what has happened so far, and when', () => {
  const deposit = [
    '订单编号：YS1',
    '创建时间：2026-03-05 09:07:02',
    '定金支付方式：微信支付',
    '定金支付时间：2026-03-05 09:08:03',
  ]
  const rest = ['配送方式：物流配送', '买家留言：请工作日送达']
  // The final payment already has a pay type here but no time, so neither of its rows may appear.
  // Once it has a time, both stand between the deposit and the delivery.
  expect(texts(factRows(order))).toEqual([...deposit, ...rest])
  expect(texts(factRows({ ...order, pay_final_time: at('10:09:04') }))).toEqual([
    ...deposit,
    '尾款支付方式：余额支付',
    '尾款支付时间：2026-03-05 10:09:04',
    ...rest,
  ])
})
