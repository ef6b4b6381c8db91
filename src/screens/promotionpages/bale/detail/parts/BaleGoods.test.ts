/*
 * Mounts one row of a bale and compares its buttons, in order, with the expected ones. Sizes have
 * to be picked first, so such goods offer 选规格 until some are chosen.
 */
import { expect, test } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { mount } from '@tests/mount'
import BaleGoods from './BaleGoods.vue'

const plain = { ...noGoods, goods_name: '热敷贴', sku_image: 'pads.png', price: '12.60' }
const sized = { ...plain, goods_spec_format: [{ spec_name: '规格' }] }

test.each([
  ['goods', plain, 0, ['增加：热敷贴']],
  ['goods that were chosen', plain, 2, ['减少：热敷贴', '增加：热敷贴']],
  ['goods in several sizes', sized, 0, ['选规格：热敷贴']],
  ['sizes that were chosen', sized, 2, ['减少：热敷贴', '增加：热敷贴']],
])('a bale takes %s by the right buttons', (_, goods, num, names) => {
  const page = mount(BaleGoods, { goods, num })
  const buttons = [...page.querySelectorAll('button[aria-label]')]
  expect(buttons.map((button) => button.ariaLabel)).toEqual(names)
  // The row asks for a resized picture: pads.png becomes pads_MID.png.
  expect(page.querySelector('img')?.src).toMatch(/pads_MID\.png$/)
})
