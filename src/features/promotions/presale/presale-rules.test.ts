/*
 * Mounts the rules of a presale and checks the period for the rest and both ways of stating the
 * delivery.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { presaleDetail } from './contract'
import PresaleRules from './presale-rules.vue'
import { readAs } from '@/platform/json'

/**
 * The shop's times are in seconds, while `getTime` gives milliseconds. Without an offset the
 * string is read as local time.
 */
const at = (time: string) => new Date(`2026-03-${time}`).getTime() / 1000

// `deliver_time` is a moment for type 0, but a number of days for type 1.
test.each([
  ['a fixed date', { deliver_type: 0, deliver_time: at('10T08:00') }, '2026-03-10 08:00:00'],
  ['the payment of the rest', { deliver_type: 1, deliver_time: 7 }, '尾款支付7天后发货'],
])('a presale says when the rest is due, and that the delivery depends on %s', (_, delivery, text) => {
  const rest = { pay_start_time: at('05T08:00'), pay_end_time: at('08T20:30') }
  const sent = readAs({ goods_sku_detail: { ...rest, ...delivery } }, presaleDetail.data)
  const page = mount(PresaleRules, { goods: sent?.goods_sku_detail })
  expect(page.textContent).toContain('尾款支付时间：2026-03-05 08:00:00 - 2026-03-08 20:30:00')
  expect(page.textContent).toContain(`预售发货时间：${text}`)
})
