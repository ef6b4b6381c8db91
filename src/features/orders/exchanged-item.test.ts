/*
 * Mounts an exchanged item and checks its picture: its own if it has one, even for a coupon, or
 * else the stock picture for its type, 2 for coupons and 3 for red packets.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import ExchangedItem from './exchanged-item.vue'
import { noPointOrder } from './pointContract'

test.each([
  ['goods', { type: 1, exchange_image: 'upload/tea.png' }, 'upload/tea'],
  ['a coupon with a picture of its own', { type: 2, exchange_image: 'upload/ticket.png' }, 'upload/ticket'],
  ['a coupon without one', { type: 2, exchange_image: '' }, 'point/coupon'],
  ['a red packet without one', { type: 3, exchange_image: '' }, 'point/hongbao'],
])('the picture of %s', (_, fields, picture) => {
  const page = mount(ExchangedItem, { order: { ...noPointOrder, ...fields } })
  expect(page.querySelector('img')?.src).toContain(picture)
})
