/*
 * Mounts the two payment stages of a presale on their own, without a screen or a shop, and
 * compares deposit and final payment in three states of the order. Each stage is turned into one
 * line of text, with an exclamation mark for the highlighted one.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import { noPresaleOrder } from '@/features/promotions/presale/contract'
import PresaleStages from './PresaleStages.vue'

const deposit = '阶段一：付定金'
const rest = '阶段二：付尾款'

// A completed order has no mark at all, as nothing is left to pay.
test.each([
  ['unpaid', { order_status: 0 }, [`${deposit} ￥20.00 !`, `${rest} ￥59.00`]],
  ['booked', { order_status: 1, pay_deposit_time: 9 }, [`${deposit}（已付） ￥20.00`, `${rest} ￥59.00 !`]],
  [
    'completed',
    { order_status: 2, pay_deposit_time: 9, pay_final_time: 10 },
    [`${deposit}（已付） ￥20.00`, `${rest}（已付） ￥59.00`],
  ],
])('of the two payments of a presale that is %s, the next one stands out', (_, fields, stages) => {
  // The fields of the case come last, so they replace the defaults of the empty order.
  const order = { ...noPresaleOrder, presale_deposit_money: '20.00', final_money: '59.00', ...fields }
  const page = document.createElement('div')
  const app = createApp(PresaleStages, { order })
  app.mount(page)
  const shown = [...page.querySelectorAll('dl > div')].map((stage) =>
    [
      ...[...stage.children].map(({ textContent }) => textContent),
      ...(stage.matches('.presale-stages__now') ? ['!'] : []),
    ].join(' '),
  )
  // Comes before the comparison, so a failing case leaves no mounted app behind.
  app.unmount()
  expect(shown).toEqual(stages)
})
