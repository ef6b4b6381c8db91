import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import { readAs } from '@/platform/json'
import { noGoods } from '../contract'
import GoodsListItem from './goods-list-item.vue'

test.each([
  ['its specification', { sku_image: 'upload/large.jpg', goods_image: 'upload/small.jpg' }, 'large'],
  ['its goods, if the specification has none', { goods_image: 'upload/small.jpg' }, 'small'],
])('a goods card shows the picture of %s', (_, pictures, shown) => {
  const page = document.createElement('div')
  const app = createApp(GoodsListItem, { goods: readAs(pictures, noGoods) })
  app.mount(page)
  onTestFinished(() => app.unmount())
  expect(page.querySelector('img')?.src).toContain(shown)
})
