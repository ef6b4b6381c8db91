import { expect, test } from 'vitest'
import { priceLines } from '@/features/goods/priceLines'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { seckillOffer, wholesaleOffer } from './offerPrices'

const row = (fields: object) =>
  readAs({ goods_image: 'a.jpg', goods_stock: '30', price: '10.00', ...fields }, noGoods)

test.each([
  ['a flash sale', seckillOffer(row({ seckill_price: '8.00' })), '￥8.00'],
  ['wholesale', wholesaleOffer(row({ min_price: '7.00', max_price: '9.00' })), '￥7.00 ~ ￥9.00'],
])('the popup of goods in %s has their own price, picture and stock', (_, goods, price) => {
  expect(priceLines(goods).main).toBe(price)
  expect(goods).toMatchObject({ sku_image: 'a.jpg', stock: 30 })
})
