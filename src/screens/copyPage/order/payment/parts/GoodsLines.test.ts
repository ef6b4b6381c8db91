/*
 * Mounts the lines of an order and checks their order, pictures, names, specifications, prices and
 * hints. The first test takes selected parts of each line through show; the second compares the
 * whole text without white space, so that a size named twice would be noticed. Both read the goods
 * through the payment contract first.
 */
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
    // The parts come in document order, whatever their order in this selector, so a line with two
    // prices lists them as the page does.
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
  // The goods are sent with the trade-up line first and the usual ones last. The two usual ones
  // must keep their order among themselves.
  const shown = show(
    { ...prices, sku_name: '换购品', sku_image: 'd.png', num: 1, get_goods_free: { count: 5 } },
    { ...prices, sku_name: '特价品', sku_image: 'c.png', num: 15, is_discount: 1, goods_limit: 12 },
    { ...prices, sku_name: '手套', sku_image: 'a.png', num: 2, sku_spec_format: sizes },
    { ...prices, sku_name: '口罩', sku_image: 'b.png', num: 3 },
  )
  // Of the 15 discounted pieces, 12 are within the limit and cost 15.00; the other 3 cost the
  // usual 20.00.
  expect(shown).toEqual([
    ['a_MID.png', '手套', '蓝色 ; 大号', '￥20.00x2'],
    ['b_MID.png', '口罩', '￥20.00x3'],
    ['c_MID.png', '特价品', '￥15.00x12', '￥20.00x3'],
    ['d_MID.png', '换购品', '￥20.00x1'],
  ])
})

test('a line names its size once, with its promotion and what the customer should know about the price', () => {
  const line = {
    sku_name: '手套 大号',
    num: 3,
    unit: '盒',
    price: '20.00',
    is_discount: 1,
    promotion_label: 'discount',
    goods_min: 5,
    attr: { attr_specs: '大号', attr_factory: '青陌药业' },
  }
  const textOf = (...names: string[]) => {
    const sku_spec_format = names.map((spec_value_name) => ({ spec_value_name }))
    const goods_list = [{ ...line, sku_spec_format }]
    const proposal = readAs(
      { pay_money: '88.50', shop_goods_list: { goods_list } },
      ordinaryOrder.payment.data,
    )
    const page = mount(GoodsLines, { lines: proposal?.shop_goods_list.goods_list ?? [], ticked: [] })
    return page.textContent.replace(/\s+/g, '')
  }
  const tip = '提示：当前商品起购数量为5盒,小于5盒将不享受折扣'
  // The size from attr gets its own 规格 entry just if no chosen specification has the same name, as
  // in the last case. With 3 pieces of at least 5, the usual price applies, though the line still
  // carries its promotion.
  expect(textOf('大号')).toBe(`手套大号折扣厂家：青陌药业${tip}大号￥20.00x3`)
  expect(textOf('蓝色', '大号')).toBe(`手套大号折扣厂家：青陌药业${tip}蓝色;大号￥20.00x3`)
  expect(textOf('蓝色')).toBe(`手套大号折扣规格：大号厂家：青陌药业${tip}蓝色￥20.00x3`)
})
