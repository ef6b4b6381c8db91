/*
 * Mounts the card of an order and compares its whole text, so an extra or missing row fails as
 * well. White space is removed first, which is why "手套 蓝色" is expected without its gap.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { noOrder } from '../contract'
import OrderCard from './order-card.vue'

const lines = [
  { order_goods_id: 1, sku_name: '手套 蓝色', goods_name: '手套', num: 5, price: '8.00' },
  { order_goods_id: 2, sku_name: '口罩', num: 2, price: '3.00' },
]
/**
 * The figures agree with the lines: 5 + 2 = 7 pieces, and 5 × 8.00 + 2 × 3.00 = 46.00.
 */
const sent = {
  order_no: 'DD1',
  order_status_name: '待发货',
  goods_num: 7,
  pay_money: '46.00',
  order_goods: lines,
}

// Class 3 shows `sku_name`, class 2 `goods_name`. A settlement without a name adds no row.
test.each([
  ['all that it consists of', {}, '手套蓝色￥8.00×5口罩￥3.00×2共7件商品实付款：￥46.00'],
  [
    'how it is settled',
    { is_fenxiao: 1, settle_type_name: '对公转账' },
    '手套蓝色￥8.00×5口罩￥3.00×2共7件商品实付款：￥46.00结算方式对公转账',
  ],
  ['nothing about an unknown settlement', { is_fenxiao: 1, order_goods: [] }, '共7件商品实付款：￥46.00'],
  [
    'cards by the name of the chosen ones',
    { goods_num: 1, order_goods: [{ ...lines[0], goods_class: 3, num: 1 }] },
    '手套蓝色￥8.00×1共1件商品实付款：￥46.00',
  ],
  [
    'services by their own name',
    { goods_num: 1, order_goods: [{ ...lines[0], goods_class: 2, num: 1 }] },
    '手套￥8.00×1共1件商品实付款：￥46.00',
  ],
])('the card of an order shows %s', (_, fields, text) => {
  const page = mount({
    render: () => h(OrderCard, { order: readAs({ ...sent, ...fields }, noOrder) }, { facts: () => '' }),
  })
  expect(page.textContent.replace(/\s+/g, '')).toBe(`订单号：DD1待发货${text}`)
})
