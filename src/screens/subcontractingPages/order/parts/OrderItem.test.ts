import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
import { salesmanOrderPage } from '@/features/staff/orderContract'
import { readAs } from '@/platform/json'
import OrderItem from './OrderItem.vue'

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
  expect(text).toContain('x2三级区域业务员：林晓¥0.40待发货支付金额：¥19.00蓝芩口服液')
  expect(text).toContain('x3三级区域业务员：林晓¥0.50待发货支付金额：¥29.00')
  const pictures = [...page.querySelectorAll('img')].map(({ src }) => /upload\/(\d)/.exec(src)?.[1])
  expect(pictures.filter(Boolean)).toEqual(['0', '1'])
})
