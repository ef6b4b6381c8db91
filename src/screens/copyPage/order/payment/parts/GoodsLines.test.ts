import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { ordinaryOrder } from '@/features/checkout/contract'
import { readAs } from '@/platform/json'
import GoodsLines from './GoodsLines.vue'

/** What the lines of an order show, with their pictures by name. */
function show(...goods_list: object[]) {
  const proposal = readAs({ pay_money: '88.50', shop_goods_list: { goods_list } }, ordinaryOrder.payment.data)
  const page = mount(GoodsLines, { lines: proposal?.shop_goods_list.goods_list ?? [], ticked: [] })
  return [...page.querySelectorAll('article')].map((line) => {
    const parts = line.querySelectorAll('img, h3, .checkout-goods__specification, .checkout-goods__price')
    return [...parts].map((part) =>
      part instanceof HTMLImageElement
        ? part.src.split('/').at(-1)
        : part.textContent.replace(/\s+/g, ' ').trim(),
    )
  })
}

test('an order lists the usual goods first, and each with its own specifications, prices and pieces', () => {
  const prices = { price: '20.00', discount_price: '15.00', original_price: '22.00' }
  const sizes = ['蓝色', '大号'].map((spec_value_name) => ({ spec_value_name }))
  const shown = show(
    { ...prices, sku_name: '换购品', sku_image: 'd.png', num: 1, get_goods_free: { count: 5 } },
    { ...prices, sku_name: '特价品', sku_image: 'c.png', num: 15, is_discount: 1, goods_limit: 12 },
    { ...prices, sku_name: '手套', sku_image: 'a.png', num: 2, sku_spec_format: sizes },
    { ...prices, sku_name: '口罩', sku_image: 'b.png', num: 3 },
  )
  expect(shown).toEqual([
    ['a_MID.png', '手套', '蓝色 ; 大号', '￥20.00x2'],
    ['b_MID.png', '口罩', '￥20.00x3'],
    ['c_MID.png', '特价品', '￥15.00x12', '￥20.00x3'],
    ['d_MID.png', '换购品', '￥20.00x1'],
  ])
})
