/*
 * The row shows a promotion's name on a button, and a tap opens the details. What these say comes
 * from functions of the activity, which get the proposed order. The first test checks which texts
 * appear, the second that open details follow a new proposal.
 */
import { h, nextTick, shallowRef, type Component } from 'vue'
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import ActivityRow from './ActivityRow.vue'
import { ordinaryOrder } from './contract'

// A tag takes the place of the name in the details, and a price adds a third text. Without them
// the name and the text remain. The button keeps the name either way.
test.each([
  ['组合套餐', { tag: '感冒组合', price: () => '- ￥20.00' }, ['感冒组合', '￥88.50 起', '- ￥20.00']],
  ['团购', {}, ['团购', '￥88.50 起']],
])('a tap on the promotion "%s" shows more about it', async (name, more, texts) => {
  const proposal = readAs({ pay_money: '88.50' }, ordinaryOrder.payment.data)
  const text = ({ pay_money = '' }) => `￥${pay_money} 起`
  const page = mount(ActivityRow, { proposal, activity: { name, text, ...more } })
  page.querySelector('button')?.click()
  const shown = () => [...page.querySelectorAll('.activity-row > *')].map(({ textContent }) => textContent)
  await expect.poll(shown).toEqual(texts)
  expect(page.querySelector('button')?.textContent).toContain(`活动优惠${name}`)
})

test('what a promotion says about an order follows each change of the order', async () => {
  const proposalOf = (pay_money: string) => readAs({ pay_money }, ordinaryOrder.payment.data) ?? expect.fail()
  // Only replacing the whole value triggers a shallowRef, so the test assigns a new proposal
  // instead of changing a field.
  const proposal = shallowRef(proposalOf('88.50'))
  const activity = {
    name: '组合套餐',
    text: ({ pay_money = '' }) => `￥${pay_money} 起`,
    price: ({ pay_money = '' }) => `${pay_money}元`,
  }
  const row: Component = ActivityRow
  // The proposal is read inside the render function, so a new one renders the row again with new
  // props.
  const page = mount({ render: () => h(row, { proposal: proposal.value, activity }) })
  page.querySelector('button')?.click()
  const shown = () => [...page.querySelectorAll('.activity-row > *')].map(({ textContent }) => textContent)
  await expect.poll(shown).toEqual(['组合套餐', '￥88.50 起', '88.50元'])
  proposal.value = proposalOf('177.00')
  await nextTick()
  // No second tap comes before this, so the details must have stayed open and been updated in
  // place.
  expect(shown()).toEqual(['组合套餐', '￥177.00 起', '177.00元'])
})
