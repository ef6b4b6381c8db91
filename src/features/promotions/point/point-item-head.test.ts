/*
 * Mounts the head of an item that points can buy and checks its picture and texts. Each case is
 * joined into one line, so a part that is missing or shouldn't be there fails the test.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import { pointDetail } from './contract'
import PointItemHead from './point-item-head.vue'

/**
 * With `view_price` 0 the reason takes the place of the price.
 */
const hidden = { view_price: 0, not_buy_msg: '资质审核中' }

test.each([
  [
    'goods, with the usual price struck out',
    {
      type: 1,
      goods_name: '乳清蛋白粉',
      sku_image: 'goods.png',
      price: '98.00',
      sale_control: { view_price: 1 },
    },
    'goods_BIG.png 乳清蛋白粉 ￥98.00',
  ],
  [
    'goods whose price is hidden, with the reason',
    { type: 1, goods_name: '乳清蛋白粉', sku_image: 'goods.png', price: '98.00', sale_control: hidden },
    'goods_BIG.png 乳清蛋白粉 ￥资质审核中',
  ],
  ['a coupon', { type: 2, name: '满减券' }, 'coupon_BIG.png 满减券'],
  ['a red packet', { type: '3', name: '5元余额红包' }, 'hongbao_BIG.png 5元余额红包'],
  ['a coupon with a picture of its own', { type: 2, name: '满减券', image: 'own.png' }, 'own_BIG.png 满减券'],
])('points buy %s', (_, fields, shown) => {
  // The token is set before the head is created, so it is there for the first render.
  renewToken('token')
  const page = document.createElement('div')
  const app = createApp(PointItemHead, { item: readAs(fields, pointDetail.data) })
  app.mount(page)
  // The order here fixes that of the expected text; an absent element gives undefined, which the
  // filter below removes.
  const texts = ['h2', 'del', 'small'].map((part) => page.querySelector(part)?.textContent)
  const picture = page.querySelector('img')?.src.split('/').at(-1)
  app.unmount()
  expect([picture, ...texts].filter(Boolean).join(' ')).toBe(shown)
})
