/*
 * Mounts the price component by itself and reads its texts, then checks `usualPrice`, which
 * supplies its `usual` property. A usual price is left out when it is empty or equal to the
 * promotion's own.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import { usualPrice, type PromotionPrices as Prices } from './promotionScreen'
import PromotionPrices from './PromotionPrices.vue'

test.each<[string, Prices]>([
  ['￥89.00 ￥100.00', { price: '￥89.00', usual: '￥100.00' }],
  ['秒杀价 ￥9.90 ￥89.00', { name: '秒杀价', price: '￥9.90', usual: '￥89.00' }],
  ['￥9.90', { price: '￥9.90', usual: '￥9.90' }],
  ['￥9.90', { price: '￥9.90', usual: '' }],
])('a price in a promotion reads "%s"', (text, prices) => {
  const page = document.createElement('div')
  const app = createApp(PromotionPrices, { ...prices })
  app.mount(page)
  // Only direct children of a paragraph are read, so text in deeper elements isn't counted twice.
  const texts = [...page.querySelectorAll('p > *')].map(({ textContent }) => textContent)
  app.unmount()
  expect(texts.join(' ')).toBe(text)
})

test('goods that are only sold in a promotion have no usual price', () => {
  expect(['12.60', '0.00', ''].map((price) => usualPrice({ price }))).toEqual(['￥12.60', '', ''])
})
