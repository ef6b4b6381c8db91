import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
import { readAs } from '@/platform/json'
import { noGoods } from '../contract'
import GoodsListItem from './goods-list-item.vue'

test.each([
  ['its specification', { sku_image: 'upload/large.jpg', goods_image: 'upload/small.jpg' }, 'large'],
  ['its goods, if the specification has none', { goods_image: 'upload/small.jpg' }, 'small'],
])('a goods card shows the picture of %s', (_, pictures, shown) => {
  const page = mount(GoodsListItem, { goods: readAs(pictures, noGoods) })
  expect(page.querySelector('img')?.src).toContain(shown)
})
