/*
 * Mounts one row with ready-made content and checks its picture, its struck price and the width of
 * its progress bar. The values are read before unmounting, which empties the page.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import type { RowContent } from './listRules'
import PromotionRow from './PromotionRow.vue'

test('a row shows the first picture of its goods, and only strikes out the price that no longer applies', () => {
  const goods = { goods_name: '热敷贴', goods_image: 'a.png,b.png', price: '12.60', recommend_way: 1 }
  // Both other prices are given, so the test shows that `oldPrice` is struck through and
  // `otherPrice` is not.
  const content: RowContent = {
    lines: [],
    price: '￥9.90',
    otherPrice: '单购价：￥11.00',
    oldPrice: '￥12.60',
    progress: { text: '已售', percent: 83 },
  }
  const page = document.createElement('div')
  const app = createApp(PromotionRow, { goods, content })
  app.mount(page)
  const picture = page.querySelector('img')?.src
  const struck = [...page.querySelectorAll('del')].map(({ textContent }) => textContent)
  const filled = page.querySelector<HTMLElement>('.share-bar__line > span')?.style.width
  app.unmount()
  expect(picture).toMatch(/\/a_MID\.png$/)
  expect(struck).toEqual(['￥12.60'])
  expect(filled).toBe('83%')
})
