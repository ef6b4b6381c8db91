/*
 * Shows one customer with and without details, and checks the texts that stand in for missing
 * ones, as well as the tick of a chosen customer.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { getOrderCustomer } from '@/features/staff/peopleContract'
import { readAs } from '@/platform/json'
import CustomerChoice from './CustomerChoice.vue'

const whole = { mobile: '13800000104', member_level_name: '金牌', full_address: '浙江省-杭州市' }

test.each([
  ['with all details', whole, true, ['济仁诊所 13800000104', '客户等级：金牌', '客户地区：浙江省-杭州市']],
  ['without them', {}, false, ['济仁诊所 暂无', '客户等级：普通客户', '客户地区：暂无']],
])('a salesman chooses a customer %s', (_, details, chosen, texts) => {
  // The customer is read through the contract for the server's answer, so the component gets the
  // shape it has in the app, even with fields missing.
  const [customer] = readAs([{ nickname: '济仁诊所', ...details }], getOrderCustomer.data) ?? []
  const page = mount(CustomerChoice, { customer, chosen })
  for (const text of texts) expect(page.textContent).toContain(text)
  // Only the chosen customer has a tick.
  expect(page.querySelectorAll('.customer-choice__head > .line-icon')).toHaveLength(Number(chosen))
})
