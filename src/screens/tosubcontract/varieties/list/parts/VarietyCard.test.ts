import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { agentGoods } from '@/features/staff/agentContract'
import { readAs } from '@/platform/json'
import VarietyCard from './VarietyCard.vue'

const sold = { goods_name: '板蓝根颗粒', is_commodity: '0', is_sale_control: 1, price: '100.00' }

/** Shows goods with 2 of them in the cart. */
function show(fields: object) {
  const [goods] = readAs({ list: [{ ...sold, ...fields }] }, agentGoods.data)?.list ?? []
  if (!goods) throw new Error('no goods')
  const page = document.createElement('div')
  const app = createApp(VarietyCard, { goods, num: 2 })
  app.mount(page)
  onTestFinished(() => app.unmount())
  return page
}

test.each([
  ['can be bought', {}, ['减少', '增加']],
  ['are only sold with others', { is_commodity: '1' }, ['减少']],
  ['are kept from the customer', { is_sale_control: 0 }, ['减少']],
  ['are beyond the customer’s licence', { is_in_business_scope: 0 }, ['减少']],
  ['have several specifications', { goods_spec_format: [{ spec_id: 1 }] }, ['选规格']],
  ['are not delivered', { is_virtual: 1 }, []],
])('a salesman can only add goods to the cart if they can be ordered: these %s', (_, fields, buttons) => {
  const names = [...show(fields).querySelectorAll('[aria-label]')].map((button) => button.ariaLabel)
  expect(names).toEqual(buttons.map((name) => `${name}：板蓝根颗粒`))
})

test.each([
  ['89.00', 1],
  ['100.00', 1],
  ['110.00', 0],
  ['0.00', 0],
])('a customer’s own price of %s beside 100.00 is marked %i times', (member_price, marks) => {
  expect(show({ member_price }).querySelectorAll('[alt="会员价"]')).toHaveLength(marks)
})
