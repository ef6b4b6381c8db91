/*
 * Mounts one item of a zone and reads its prices as a customer would: the crossed-out price first,
 * then the one in force. The lower of the reduced and the member price wins, and the member label
 * appears only if the member price is the one in force.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import ZoneGoods from './ZoneGoods.vue'

const visible = { view_price: true, is_member_by: true }
const prices = { market_price: '120.00', price: '100.00' }

// With 89.00 reduced and 95.00 for members, 89.00 is shown without the label. Without a market
// price, the usual 9.50 takes the crossed-out place.
test.each([
  ['the usual price', prices, '￥120.00 ￥100.00'],
  ['a reduced price', { ...prices, discount_price: '89.00' }, '￥120.00 ￥89.00'],
  ['their own price', { ...prices, member_price: '95.00' }, '￥120.00 ￥95.00 会员价'],
  [
    'an own price above the reduced one',
    { ...prices, discount_price: '89.00', member_price: '95.00' },
    '￥120.00 ￥89.00',
  ],
  ['why they see none', { ...prices, sale_control: { not_buy_msg: '无权限' } }, '￥无权限 ￥无权限'],
  ['a price whose retail price is unknown', { price: '9.50', discount_price: '9.00' }, '￥9.50 ￥9.00'],
])('customers read %s of goods in a zone', (_, fields, text) => {
  renewToken('abc')
  // The fields of a row come last, so a sale_control among them replaces the visible one entirely.
  const goods = readAs({ goods_name: '枸杞子', sale_control: visible, ...fields }, noGoods)
  const page = mount(ZoneGoods, { goods, stacked: false })
  // The member label is an image, so its text is read from `alt`. Parts that aren't rendered are
  // dropped before the comparison.
  const parts = [
    page.querySelector('del')?.textContent,
    page.querySelector('.zone-goods__price')?.textContent.trim(),
    page.querySelector<HTMLImageElement>('.zone-goods__price img')?.alt,
  ]
  expect(parts.filter(Boolean).join(' ')).toBe(text)
})
