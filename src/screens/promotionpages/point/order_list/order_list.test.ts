/*
 * Checks a customer's exchanges for points where money is also due. The first test closes the
 * unpaid one of three and opens another; the second lets a payment end and expects the request for
 * money to vanish. In both, the shop's list is changed before the event that makes the screen load
 * it again.
 */
import { expect, test, vi } from 'vitest'
import { endPayment } from '@/features/payment/paymentsUnderWay'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import OrderList from './order_list.vue'

test('a customer can close an exchange that isn’t paid, but no other', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The numbers derive from the id: 22 gives JF22 and T22, the latter being what pay/info answers
  // with.
  const exchange = (order_id: number, order_status: number, type: number) => ({
    order_id,
    order_no: `JF${order_id}`,
    out_trade_no: `T${order_id}`,
    order_status,
    type,
    point: 200,
  })
  // Only the middle one has status 0, so it alone may be closed. The first also differs in type.
  const list = [exchange(21, 1, 2), exchange(22, 0, 1), exchange(23, 1, 1)]
  const { page, shows, tap, sentTo } = openScreen(OrderList, '/promotionpages/point/order_list/order_list', {
    'pointexchange/api/order/page': { list },
    'pointexchange/api/order/close': { code: 0, data: {} },
    'pay/info': { out_trade_no: 'T22', pay_money: '8.00', pay_status: 0 },
  })
  // The row has points but no price. The 8.00 comes from pay/info, so this waits for that second
  // answer.
  await shows('待付金额：￥8.00 关闭 支付')
  const offers = () =>
    [...page.querySelectorAll('article')].map(({ textContent }) => textContent.includes('关闭'))
  expect(offers()).toEqual([false, true, false])
  await tap('关闭')
  const question = await nextQuestion()
  // Replaced while the question is still open, so the reload after the answer finds the closed
  // order.
  list[1] = exchange(22, -1, 1)
  question.answer(true)
  await shows('JF22 已关闭')
  // One entry in the array means the shop was asked to close a single order, and the right one.
  expect(sentTo('pointexchange/api/order/close')).toMatchObject([{ order_id: '22' }])
  // The first button of the first entry leads to the details of order 21.
  page.querySelector<HTMLElement>('article button')?.click()
  const detail = '/copyPage/order/detail_point/detail_point?order_id=21'
  await expect.poll(() => formatAddress(topScreen.value)).toBe(detail)
})

test('an exchange stops asking for money once the shop has heard of its payment', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const exchange = { order_id: 31, order_no: 'JF31', out_trade_no: 'T31', type: 1, point: 200 }
  const answers = {
    'pointexchange/api/order/page': { list: [{ ...exchange, order_status: 0 }] },
    'pay/info': { out_trade_no: 'T31', pay_money: '8.00', pay_status: 0 },
  }
  const address = '/promotionpages/point/order_list/order_list'
  const { shows, text } = openScreen(OrderList, address, answers)
  await shows('待付金额：￥8.00 关闭 支付')
  answers['pointexchange/api/order/page'].list = [{ ...exchange, order_status: 1 }]
  // T31 is the out_trade_no of the exchange, not its order number.
  endPayment('T31', true)
  await shows('JF31 已完成')
  expect(text()).not.toContain('待付金额')
})
