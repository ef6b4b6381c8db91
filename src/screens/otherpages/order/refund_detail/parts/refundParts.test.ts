/*
 * Mounts two parts of the refund page by themselves and checks what they make of a refund: how its
 * actions become buttons, and to whom each step of its log is ascribed. Both tests go through one
 * helper, which reads the raw refund with the contract's reader first, so the parts get their data
 * in the form the contract gives it.
 */
import { type Component } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { refundDetail } from '@/features/orders/refund/contract'
import { readAs } from '@/platform/json'
import Negotiation from './Negotiation.vue'
import RefundFacts from './RefundFacts.vue'

function show(part: Component, refund: object, others: object = {}) {
  const page = mount(part, {
    refund: readAs({ order_goods_id: 7, ...refund }, refundDetail.data),
    ...others,
  })
  return page
}

test('of what can be done with a refund, the next step stands out, and only one can be done at a time', () => {
  // The action that must stand out comes second here, so a part that simply stressed the first one
  // would fail.
  const refund_action = [
    { event: 'orderRefundCancel', title: '撤销申请' },
    { event: 'orderRefundDelivery', title: '填写物流' },
  ]
  const buttons = (busy: boolean) => {
    const page = show(RefundFacts, { refund_status: 4, refund_action }, { busy })
    return [...page.querySelectorAll<HTMLButtonElement>('.button')]
  }
  const main = buttons(false).filter(({ classList }) => classList.contains('button--primary'))
  expect(main.map(({ textContent }) => textContent.trim())).toEqual(['填写物流'])
  expect(buttons(false).map(({ disabled }) => disabled)).toEqual([false, false])
  expect(buttons(true).map(({ disabled }) => disabled)).toEqual([true, true])
})

test('the customer’s own steps are told from those of the shop', () => {
  // The offset fixes the moment whatever the machine's time zone: 2026-03-05T23:30:00 is 15:30
  // UTC. Date.parse gives milliseconds, while the log counts in seconds.
  const at = (time: string) => Date.parse(`${time}+08:00`) / 1000
  const refund_log_list = [
    { action_way: 1, action: '申请退款', action_time: at('2026-03-05T23:30:00'), desc: '质量问题' },
    { action_way: 2, action: '同意退款', action_time: at('2026-03-07T00:05:00'), desc: '请寄回' },
    { action_way: 2, action: '已收货' },
  ]
  const entries = [...show(Negotiation, { refund_log_list }).querySelectorAll('li')]
  const isOwn = ({ classList }: Element) => classList.contains('negotiation__entry--own')
  // An entry without a time or description shows just who acted and what was done.
  expect(entries.map((entry) => [entry.textContent, isOwn(entry)])).toEqual([
    ['买家2026-03-05 23:30:00申请退款质量问题', true],
    ['卖家2026-03-07 00:05:00同意退款请寄回', false],
    ['卖家已收货', false],
  ])
})
