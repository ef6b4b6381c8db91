/*
 * Checks who sees a price, and what is shown in its place otherwise. A token sets the login state
 * first, then the rules judge the shop's right; the later tests follow that verdict into the price
 * text and the buy button.
 */
import { expect, test } from 'vitest'
import { renewToken } from '@/services/session'
import { buyBtnAuth, knownPrice, priceAuth, priceRight, type ControlledGoods } from './salesControl'

const all = { view_price: true, is_member_by: true }

/**
 * The refusals in the table below stand in this order.
 */
const rules = ['text', 'detail', 'price', 'card', 'remembered'] as const

// Without a record, only `text` and `remembered` refuse. A record that has just a reason refuses
// everywhere, as it grants nothing.
test.each<[string, string, ControlledGoods['sale_control'], refusals: string[]]>([
  ['a guest', '', all, rules.map(() => '登录可见')],
  ['a customer with all rights', 'abc', all, ['', '', '', '', '']],
  ['one who may only look', 'abc', { ...all, is_member_by: false }, ['', '', '暂无权限', '暂无权限-', '']],
  [
    'one who may only buy',
    'abc',
    { ...all, view_price: false },
    ['暂无权限-', '暂无权限-', '暂无权限', '', '无权查看'],
  ],
  ['a customer with a reason from the shop', 'abc', { not_buy_msg: '请先认证' }, rules.map(() => '请先认证')],
  ['goods without the record', 'abc', undefined, ['暂无权限-', '', '', '', '无权查看']],
])('each rule has its refusal for %s', (_, token, sale_control, refusals) => {
  renewToken(token)
  const found = rules.map((rule) => priceRight({ sale_control }, rule))
  // A refusal text implies that the price is hidden, so the table doesn't list `allowed`
  // separately.
  expect(found).toEqual(refusals.map((refusal) => ({ allowed: !refusal, refusal })))
})

test('the price to show can be given as an amount or by the name of its field', () => {
  renewToken('abc')
  const goods = { price: '12.5', sale_control: all }
  expect(priceAuth(goods)).toBe('￥12.50')
  expect(priceAuth(goods, '3')).toBe('￥3.00')
  // The name isn't an amount, so it is looked up as a field; that field is missing, which gives
  // NaN. `knownPrice` turns this into an empty text, but keeps a price of 0.
  expect(priceAuth(goods, 'seckill_price')).toBe('￥NaN')
  expect([knownPrice(goods, 'price'), knownPrice(goods, 'seckill_price')]).toEqual(['￥12.50', ''])
  const gift = { ...goods, price: '0' }
  expect(knownPrice(gift, 'price')).toBe('￥0.00')
  expect(priceAuth({ ...goods, sale_control: undefined })).toBe('￥暂无权限-')
})

test('goods outside the business scope show no price but keep their button', () => {
  renewToken('abc')
  const goods = { price: '12.5', sale_control: { not_buy_msg: '无经营权限' } }
  expect(priceAuth(goods)).toBe('￥无经营权限')
  // The button compares the refusal with this exact text, so a change in its wording would disable
  // the button.
  expect(buyBtnAuth(goods, '加入购物车')).toEqual({ text: '加入购物车', disabled: false })
  expect(buyBtnAuth({}, '加入购物车')).toEqual({ text: '暂无权限-', disabled: true })
})
