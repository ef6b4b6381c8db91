/*
 * Builds goods as rows of the shop and checks the two kinds of function in offerPrices: those that
 * prepare goods for the cart popup, and those that make the price lines of a card. The tests of
 * price lines log in first, since what a customer may see depends on the login as well as on
 * sale_control.
 */
import { expect, test } from 'vitest'
import { priceLines } from '@/features/goods/priceLines'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import { ladderPrice, seckillOffer, seckillPrices, wholesaleOffer, wholesalePrices } from './offerPrices'

/**
 * The picture and the stock come in goods_image and goods_stock, the latter as text. Unless a case
 * brings its own, the offers must turn them into sku_image and the number 30.
 */
const row = (fields: object) =>
  readAs({ goods_image: 'a.jpg', goods_stock: '30', price: '10.00', ...fields }, noGoods)

test.each([
  ['a flash sale', seckillOffer(row({ seckill_price: '8.00' })), '￥8.00'],
  ['wholesale', wholesaleOffer(row({ min_price: '7.00', max_price: '9.00' })), '￥7.00 ~ ￥9.00'],
])('the popup of goods in %s has their own price, picture and stock', (_, goods, price) => {
  expect(priceLines(goods).main).toBe(price)
  expect(goods).toMatchObject({ sku_image: 'a.jpg', stock: 30 })
})

test('goods in a flash sale keep the picture and the stock of their own size', () => {
  // A stock of 12 and a picture that are already there win over the 30 and a.jpg of the row.
  const goods = seckillOffer(row({ sku_image: 'b.jpg', stock: 12 }))
  expect(goods).toMatchObject({ sku_image: 'b.jpg', stock: 12 })
})

// The ends of the range are compared as numbers, so 7.00 and 7.0 are the same price and get no 起.
// The hidden price has a real range, 7.00 to 9.00, but 起 after a refusal would make no sense.
test.each([
  ['falls with the quantity', { max_price: '9.00' }, '￥7.00起'],
  ['is always the same', { max_price: '7.0' }, '￥7.00'],
  ['is hidden', { max_price: '9.00', sale_control: { not_buy_msg: '无经营权限' } }, '￥无经营权限'],
])('a wholesale price that %s', (_, fields, price) => {
  renewToken('abc')
  const visible = { view_price: true, is_member_by: true }
  expect(ladderPrice(row({ min_price: '7.00', sale_control: visible, ...fields }))).toBe(price)
})

test('a customer who may not see the prices of a flash sale reads why, once', () => {
  renewToken('abc')
  const hidden = row({ seckill_price: '8.00', sale_control: { not_buy_msg: '无经营权限' } })
  // The refusal has no digit in it, so seckillPrices returns a single line without a name instead
  // of the same words under both 秒杀价 and 原价.
  expect(seckillPrices(hidden)).toEqual([{ price: '￥无经营权限' }])
})

test('beside a wholesale price stands the retail price that the maker suggests', () => {
  renewToken('abc')
  const sale_control = { view_price: true, is_member_by: true }
  // Equal ends at 7.00 keep 起 out of the first line, and market_price supplies the second.
  const goods = row({ min_price: '7.00', max_price: '7.00', market_price: '12.00', sale_control })
  expect(wholesalePrices(goods)).toEqual([
    { name: '阶梯价', price: '￥7.00' },
    { name: '建议零售价', price: '￥12.00' },
  ])
})
