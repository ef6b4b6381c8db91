/*
 * Mounts PromotionCard with a few fields changed at a time and reads the parts of its text in the
 * order of the page.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PromotionCard from './PromotionCard.vue'

const goods = {
  name: '口罩',
  pictures: 'upload/a.png',
  price: '￥89.00',
  oldPrice: '￥100.00',
  open: () => {},
}

// A current price that is missing or hidden takes the old one with it, although the goods have
// ￥100.00 there. The words ￥登录可见 themselves stay.
test.each([
  ['a price and the one before', {}, '口罩 ￥89.00 ￥100.00'],
  ['no price before', { oldPrice: '￥' }, '口罩 ￥89.00'],
  ['no price yet', { price: '￥NaN' }, '口罩'],
  ['a price that is hidden', { price: '￥登录可见' }, '口罩 ￥登录可见'],
  ['a count', { count: '已售3盒' }, '口罩 ￥89.00 已售3盒 ￥100.00'],
])('the card of goods with %s', (_, fields, text) => {
  const page = mount(PromotionCard, { card: { ...goods, ...fields }, block: {}, layout: 1 })
  const parts = [...page.querySelectorAll('.promotion-card__text > *')]
  expect(parts.map(({ textContent }) => textContent).join(' ')).toBe(text)
})
