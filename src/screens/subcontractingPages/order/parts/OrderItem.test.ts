/*
 * Checks how one order is drawn, for a salesman and for the national agent. Raw orders go through
 * readAs with the contract of their endpoint before OrderItem is mounted, so the tests cover the
 * renaming of fields as well as the page.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { agencyOrderPage, salesmanOrderPage } from '@/features/staff/orderContract'
import { readAs } from '@/platform/json'
import OrderItem from './OrderItem.vue'

// Without a phone number the page says 暂无号码, and the button to copy it is gone.
test.each([
  ['13800000104', '电话：13800000104', ['复制订单编号', '复制客户名称', '复制电话']],
  ['', '电话：暂无号码', ['复制订单编号', '复制客户名称']],
])('of a customer with the phone number "%s", a salesman copies what there is', (mobile, text, names) => {
  const order = { order_no: 'DD001', nickname: '济仁诊所', mobile, login_level: 3 }
  const [item] = readAs({ data: [order] }, salesmanOrderPage.data)?.data ?? []
  const page = mount(OrderItem, { item })
  expect(page.textContent).toContain(text)
  const buttons = [...page.querySelectorAll('button')]
  expect(buttons.map((button) => button.getAttribute('aria-label'))).toEqual(names)
})

test('each line of a sales order has its own picture, quantity and commission', () => {
  const names = ['板蓝根颗粒', '蓝芩口服液']
  // The index gives each line values of its own: the first has quantity 2, ¥0.40 and ¥19.00, the
  // second 3, ¥0.50 and ¥29.00.
  const salesmanOrder = names.map((goods_name, index) => ({
    order_goods_id: index + 1,
    goods_name,
    goods_image: `upload/${index}.png`,
    num: index + 2,
    three_salesman_name: '林晓',
    three_commission: `0.${index + 4}0`,
    status_name: '待发货',
    real_goods_money: `${index + 1}9.00`,
  }))
  const [item] = readAs({ data: [{ login_level: 3, salesmanOrder }] }, salesmanOrderPage.data)?.data ?? []
  const page = mount(OrderItem, { item })
  const text = page.textContent.replace(/\s+/g, '')
  // Ends with the name of the second line, so the values before it are shown to belong to the
  // first.
  expect(text).toContain('x2三级区域业务员：林晓¥0.40待发货支付金额：¥19.00蓝芩口服液')
  expect(text).toContain('x3三级区域业务员：林晓¥0.50待发货支付金额：¥29.00')
  // Pictures from outside upload/ give undefined here and are dropped by the filter.
  const pictures = [...page.querySelectorAll('img')].map(({ src }) => /upload\/(\d)/.exec(src)?.[1])
  expect(pictures.filter(Boolean)).toEqual(['0', '1'])
})

/**
 * The order's 28.40 and the line's 28.30 differ on purpose of the check, as do 0.41 and 0.40 for
 * commission, so a mix-up of order and line shows in the text.
 */
const sums = { pay_money: '28.40', delivery_money: '10.00', total_pay_money: '38.40' }
const line = { goods_name: '板蓝根颗粒', num: 3, real_goods_money: '28.30', promotion_label: 'bundling' }
const earned = { three_salesman_name: '林晓', three_commission: '0.40' }
const attributes = { attr_factory: '示例药业', attr_specs: '10g' }
const shared = { order_no: 'DD001', order_status_name: '待发货', mobile: '13800000104', ...sums }
const facts = '厂家：示例药业 规格：10g x3 三级区域业务员： 林晓 ¥0.40 已发货 支付金额：¥28.30'

// The endpoints name the same facts differently, such as nickname and name, or salesmanOrder and
// orderGoods, and the agent's commission is a number, not text. Apart from two labels, both must
// read the same.
test.each([
  [
    'a salesman',
    salesmanOrderPage,
    {
      nickname: '济仁诊所',
      three_salesman_name: '林晓',
      login_level: 3,
      three_commission: '0.41',
      created_at: '2026-03-05 09:00:00',
      salesmanOrder: [{ ...line, ...earned, attr: attributes, status_name: '已发货' }],
    },
    '邮费',
    '合计',
  ],
  [
    'the national agent',
    agencyOrderPage,
    {
      name: '济仁诊所',
      salesman_name: '林晓',
      total_three_commission: 0.41,
      create_time: '2026-03-05 09:00:00',
      orderGoods: [{ ...line, ...earned, goods_attr: attributes, delivery_status_name: '已发货' }],
    },
    '运费',
    '合计佣金',
  ],
])('%s reads who has ordered what, and what it brings', (_, endpoint, order, freight, earnings) => {
  const [item] = readAs({ data: [{ ...shared, ...order }] }, endpoint.data)?.data ?? []
  const page = mount(OrderItem, { item })
  const text = [
    '订单编号：DD001 复制 待发货 济仁诊所 复制 电话：13800000104 复制',
    `林晓 待发货 ${earnings} ¥0.41 板蓝根颗粒 组合提成 ${facts}`,
    `商品总价 ￥28.40 ${freight} ￥10.00 合计 ¥38.40 下单时间：2026-03-05 09:00:00`,
  ].join(' ')
  // Spaces are removed on both sides, so layout doesn't matter, but the whole text is compared and
  // nothing extra may appear.
  expect(page.textContent.replace(/\s+/g, '')).toBe(text.replace(/\s+/g, ''))
})
