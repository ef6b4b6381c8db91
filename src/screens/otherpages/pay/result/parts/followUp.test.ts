/*
 * Checks the text and route that `followUp` gives for a payment, from its source, its order and
 * whether it has failed. A source that is a plain word, or empty, is looked up by name or leads to
 * the order, and failure changes nothing. A source that is a route of the app is kept as it is,
 * except for the blind box, where a failed payment leads elsewhere.
 */
import { expect, test } from 'vitest'
import { followUp } from './followUp'

const order = '/copyPage/order'
test.each([
  ['an order that is sent', '', { order_id: 7 }, '查看订单', `${order}/detail/detail?order_id=7`],
  [
    'an order for pickup',
    '',
    { order_id: 7, order_type: 2 },
    '查看订单',
    `${order}/detail_pickup/detail_pickup?order_id=7`,
  ],
  ['several orders', '', {}, '查看订单', '/pages/order/list/list'],
  ['an exchange', 'pointexchange', {}, '查看订单', `${order}/detail_point/detail_point?out_trade_no=A1`],
  ['a recharge', 'recharge', {}, '充值记录', '/otherpages/recharge/order_list/order_list'],
  ['a customer card', 'membercard', {}, '客户卡', '/otherpages/member/card/card'],
  ['a deposit', 'presale', {}, '查看订单', '/promotionpages/presale/order_list/order_list'],
  [
    'a group',
    '/promotionpages/pintuan/order/order?id=4',
    {},
    '查看订单',
    '/promotionpages/pintuan/order/order?id=4',
  ],
])('the payment for %s leads there, even if it has failed', (_, source, changes, text, route) => {
  // An `order_id` of 0 stands for several orders, so a row without changes leads to the list,
  // while 7 leads to the details of that order.
  const payment = { order_type: 1, order_id: 0, out_trade_no: 'A1', ...changes }
  expect(followUp(source, payment, false)).toMatchObject({ text, route })
  expect(followUp(source, payment, true)).toMatchObject({ text, route })
})

test('a payment for a blind box leads to the prize, or back to the box if it has failed', () => {
  const payment = { order_type: 1, order_id: 0, out_trade_no: 'A1' }
  const lead = (hasFailed: boolean) =>
    followUp('/otherpages/blindBox/my_prize/my_prize?id=3', payment, hasFailed)
  expect(lead(false)).toEqual({ text: '我的奖品', route: '/otherpages/blindBox/my_prize/my_prize?id=3' })
  // Only the path is replaced after a failure. The query is carried over, so id=3 still names the
  // same box.
  expect(lead(true)).toEqual({ text: '返回盲盒', route: '/otherpages/blindBox/index/index?id=3' })
})

test.each([
  ['a recharge', true, 'recharge', {}],
  ['a deposit', true, 'presale', {}],
  ['several orders', true, '', {}],
  ['one order', false, '', { order_id: 7 }],
])('a payment for %s leads to a list that has to load anew: %s', (_, isNews, source, changes) => {
  const payment = { order_type: 1, order_id: 0, out_trade_no: 'A1', ...changes }
  // `isNews` is left out where a route has nothing new, so Boolean turns the missing value into
  // false.
  expect(Boolean(followUp(source, payment, false).isNews)).toBe(isNews)
})
