/*
 * Checks on three screens that closing an order locks its other actions too. The lock has to hold
 * from the moment the customer is asked to confirm, and to open again if the answer is no.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Exchanges from './point/order_list/order_list.vue'
import PresaleOrder from './presale/order_detail/order_detail.vue'
import Presales from './presale/order_list/order_list.vue'

const action = [
  { action: 'orderClose', title: '关闭' },
  { action: 'orderPay', title: '支付' },
]
/**
 * The same order answers both the list and the details, so one test fits all three screens.
 */
const order = { id: 41, order_id: 41, order_status: 0, type: 1, out_trade_no: 'T41', action }

test.each([
  ['the list of exchanges', Exchanges],
  ['the list of booked goods', Presales],
  ['the details of booked goods', PresaleOrder],
])('on %s, nothing else can be done with an order that is being closed', async (_, screen) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, control } = openScreen(screen, '/promotionpages/one/order?order_id=41', {
    'order/page': { list: [order] },
    'order/detail': order,
    'pay/info': { out_trade_no: 'T41', pay_money: '8.00', pay_status: 0 },
  })
  // The elements are looked up once and then polled, so the screen has to keep them in place while
  // it locks them.
  const buttons = [await control('关闭'), await control('支付')]
  const disabled = () => buttons.map((button) => button.matches(':disabled'))
  expect(disabled()).toEqual([false, false])
  await tap('关闭')
  const question = await nextQuestion()
  await expect.poll(disabled).toEqual([true, true])
  // Declining must free both buttons, or the order could no longer be paid from here.
  question.answer(false)
  await expect.poll(disabled).toEqual([false, false])
})
