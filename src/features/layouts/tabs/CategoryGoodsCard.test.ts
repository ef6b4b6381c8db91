/*
 * Mounts a goods card for a customer who is logged in and compares the prices it shows, as one
 * line of text, with those expected for the goods' fields. A second test changes the goods under a
 * mounted card.
 */
import { expect, test } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import CategoryGoodsCard from './CategoryGoodsCard.vue'

const visible = { view_price: true, is_member_by: true }

// A second price shows just when it is lower as a number: 10.00 is above 9.50, and “9.5” equals
// “9.50” although the texts differ.
test.each([
  ['a reduction', { price: '100.00', discount_price: '89.00' }, '￥89.00 ￥100.00'],
  ['their own price', { price: '100.00', member_price: '95.00' }, '￥95.00 会员价 ￥100.00'],
  ['an own price that is higher', { price: '9.50', member_price: '10.00' }, '￥9.50'],
  ['a “reduction” to the same price', { price: '9.5', discount_price: '9.50' }, '￥9.50'],
  ['no right to see it', { price: '9.50', sale_control: { not_buy_msg: '无经营权限' } }, '￥无经营权限'],
])('customers with %s read what they pay', (_, fields, price) => {
  renewToken('abc')
  // `fields` comes last, so the `sale_control` of the last row replaces `visible`.
  const goods = readAs({ goods_name: '枸杞子', sale_control: visible, ...fields }, noGoods)
  const page = mount(CategoryGoodsCard, { goods })
  const parts = [...page.querySelectorAll('strong, .category-goods__own, del')]
  expect(parts.map(({ textContent }) => textContent).join(' ')).toBe(price)
})

test('a card on an open screen shows the new price of its goods', async () => {
  renewToken('abc')
  const discount_price = ref('')
  // Read during the render, so a change of the ref passes new goods to the same card.
  const goods = () =>
    readAs({ price: '100.00', sale_control: visible, discount_price: discount_price.value }, noGoods)
  const page = mount({ render: () => h(CategoryGoodsCard, { goods: goods() }) })
  const prices = () =>
    [...page.querySelectorAll('strong, del')].map(({ textContent }) => textContent).join(' ')
  expect(prices()).toBe('￥100.00')
  discount_price.value = '89.00'
  await nextTick()
  expect(prices()).toBe('￥89.00 ￥100.00')
})
