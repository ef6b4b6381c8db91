/*
 * Mounts one line of an order and checks its picture and its texts with different props and
 * specifications.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { noOrderGoods } from './contract'
import OrderGoods from './order-goods.vue'

const line = {
  sku_name: '手套 蓝色',
  sku_image: 'gloves.png',
  unit: '盒',
  attr: { attr_factory: '青陌药业' },
  num: 5,
  price: '8.00',
  original_price: '10.00',
}
const sizes = ['蓝色', '大号'].map((spec_value_name) => ({ spec_value_name }))

// In the last case the promotion covers 2 of the 5 units, so 2 cost 8.00 and the other 3 the
// original 10.00.
test.each([
  ['its facts and price', {}, {}, '手套 蓝色单位：盒厂家：青陌药业￥8.00×5'],
  ['its own name', {}, { name: '手套', plain: true }, '手套￥8.00×5'],
  ['no unit', {}, { unitless: true }, '手套 蓝色厂家：青陌药业￥8.00×5'],
  ['its only specification', { sku_spec_format: sizes.slice(1) }, { plain: true }, '手套 蓝色大号￥8.00×5'],
  [
    'two specifications and two prices',
    { sku_spec_format: sizes, promotion_type_name: '秒杀', discount_goods_limit: 2 },
    { plain: true },
    '手套 蓝色蓝色; 大号￥8.00×2￥10.00×3',
  ],
])('a line of an order shows %s', (_, fields, props, text) => {
  const page = mount(OrderGoods, { line: readAs({ ...line, ...fields }, noOrderGoods), ...props })
  // The file is `gloves.png`: the page must ask for the middle size, whose suffix goes before the
  // extension.
  expect(page.querySelector('img')?.src).toContain('gloves_MID.png')
  expect([...page.querySelectorAll('p, li')].map(({ textContent }) => textContent.trim()).join('')).toBe(text)
})
