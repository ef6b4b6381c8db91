import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { ordinaryOrder } from '@/features/checkout/contract'
import { readAs } from '@/platform/json'
import GoodsLines from './GoodsLines.vue'

/** The texts of an order's lines, as the shop sends them. */
function show(...goods_list: object[]) {
  const proposal = readAs({ pay_money: '88.50', shop_goods_list: { goods_list } }, ordinaryOrder.payment.data)
  const page = document.createElement('div')
  const app = createApp(GoodsLines, { lines: proposal?.shop_goods_list.goods_list ?? [], ticked: [] })
  app.mount(page)
  onTestFinished(() => app.unmount())
  return [...page.querySelectorAll('article')].map((line) => {
    const parts = [...line.querySelectorAll('h3, .checkout-goods__specification, .checkout-goods__price')]
    return parts.map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim())
  })
}

test('an order lists the usual goods first, and each with its own specifications, prices and pieces', () => {
  const prices = { price: '20.00', discount_price: '15.00', original_price: '22.00' }
  const sizes = ['蓝色', '大号'].map((spec_value_name) => ({ spec_value_name }))
  const shown = show(
    { ...prices, sku_name: '换购品', num: 1, get_goods_free: { count: 5 } },
    { ...prices, sku_name: '特价品', num: 15, is_discount: 1, goods_limit: 12 },
    { ...prices, sku_name: '手套', num: 2, sku_spec_format: sizes },
    { ...prices, sku_name: '口罩', num: 3 },
  )
  expect(shown).toEqual([
    ['手套', '蓝色 ; 大号', '￥20.00x2'],
    ['口罩', '￥20.00x3'],
    ['特价品', '￥15.00x12', '￥20.00x3'],
    ['换购品', '￥20.00x1'],
  ])
})
