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
