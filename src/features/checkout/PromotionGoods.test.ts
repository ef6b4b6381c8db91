/*
 * Goods in a promotion checkout are mounted from a proposal, once for each set of rules, to
 * compare the picture, the size and the price.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { ordinaryOrder } from './contract'
import PromotionGoods from './PromotionGoods.vue'

/**
 * The two pictures differ in name, so the result tells which field was used. Of the list in
 * goods_image, the first counts.
 */
const sent = {
  sku_name: '枸杞子 500g',
  sku_image: 'size.png',
  goods_image: 'first.png,second.png',
  price: '100.00',
  num: 3,
  sku_spec_format: [{ spec_value_name: '500g' }],
}

test.each([
  ['the chosen size', {}, 'size_MID.png', true],
  ['the goods, where a promotion only has that', { picture: 'goods_image' }, 'first_MID.png', true],
  ['the chosen size of a medicine, with its facts', { isMedicine: true }, 'size_MID.png', false],
])('a checkout in a promotion shows the picture of %s', (_, rules, picture, hasSize) => {
  const proposal = readAs({ shop_goods_list: { goods_list: [sent] } }, ordinaryOrder.payment.data)
  const page = document.createElement('div')
  const app = createApp(PromotionGoods, { lines: proposal?.shop_goods_list.goods_list, ...rules })
  app.mount(page)
  // Only the file name is compared, so the host and the folder of the picture don't matter.
  const address = page.querySelector('img')?.src.split('/').at(-1)
  const size = page.querySelector('.checkout-goods__specification')?.textContent.trim()
  const price = page.querySelector('.checkout-goods__price')?.textContent
  // Unmounting empties the page, so everything is read before it.
  app.unmount()
  expect([address, size]).toEqual([picture, hasSize ? '500g' : undefined])
  expect(price).toMatch(/￥100\.00\s*x3/)
})
