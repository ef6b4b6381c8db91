/*
 * Covers a customer's presale orders: which amount is due in each state, how the tabs filter, when
 * the list loads again, and how the balance takes part in the final payment. Three orders share
 * the same sums and differ in state, so the amount shown depends on the state alone. The second
 * test adds popups around the list, because the payment is confirmed in one.
 */
import { expect, onTestFinished, test } from 'vitest'
import { endPayment } from '@/features/payment/paymentsUnderWay'
import { notice } from '@/platform/dialogs/dialogs'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import { openPopups } from '@tests/openPopups'
import { withPopups } from '@tests/withPopups'
import OrderList from './order_list.vue'

/**
 * Also sent as the shop's timestamp, so the screen and the payment period below go by the same
 * clock.
 */
const now = Math.floor(Date.now() / 1000)
/**
 * The sums fit together: 2 × 44.50 = 89.00, of which 20.00 is the deposit and 69.00 the rest.
 */
const sums = {
  price: '44.50',
  num: 2,
  goods_money: '89.00',
  presale_deposit_money: '20.00',
  final_money: '69.00',
  order_money: '89.00',
}
/**
 * One order per state. The period for the final payment of the second runs from 15 minutes ago to
 * 15 minutes from now.
 */
const orders = [
  { id: 11, order_no: 'YS11', order_status: 0, order_status_name: '待付款', ...sums },
  {
    id: 12,
    order_no: 'YS12',
    order_status: 1,
    order_status_name: '待付尾款',
    pay_start_time: now - 900,
    pay_end_time: now + 900,
    action: [{ action: 'orderPayFinal', title: '支付尾款' }],
    ...sums,
  },
  { id: 13, order_no: 'YS13', order_status: 2, order_status_name: '已完成', ...sums },
]

test('a customer sees what is due for each presale, and finds them by their state', async () => {
  // The shop's side filters for real: status 1 in the address leaves YS12, and an empty status
  // lets all three through.
  const { page, shows, tap, control, sentTo } = openScreen(
    OrderList,
    '/promotionpages/presale/order_list/order_list?status=1',
    {
      'presale/api/order/page': ({ order_status = '' }) => ({
        code: 0,
        timestamp: now,
        data: {
          list: orders.filter((order) => order_status === '' || String(order.order_status) === order_status),
        },
      }),
    },
  )
  const numbers = () =>
    [...page.querySelectorAll('article')].map(({ textContent }) => /YS\d+/.exec(textContent)?.[0])
  await shows('￥44.50 ×2 共2件商品 待付尾款：￥69.00')
  expect(numbers()).toEqual(['YS12'])
  // Enabled because the shop's time lies within the payment period.
  expect((await control('支付尾款')).matches(':disabled')).toBe(false)
  await tap('待付款')
  await shows('待付定金：￥20.00')
  expect(numbers()).toEqual(['YS11'])
  await tap('全部')
  await shows('合计：￥89.00')
  expect(numbers()).toEqual(['YS11', 'YS12', 'YS13'])
  expect(sentTo('presale/api/order/page').at(-1)).toMatchObject({ order_status: '' })
  await tap('已完成')
  // The total of the finished order was already on the page under the tab for all, so there is no
  // new text to wait for; the numbers are polled instead.
  await expect.poll(numbers).toEqual(['YS13'])
  // The shop has heard of a payment.
  const before = sentTo('presale/api/order/page').length
  // The id belongs to none of the orders: the end of any successful payment has to load the list
  // again.
  endPayment(crypto.randomUUID(), true)
  await expect.poll(() => sentTo('presale/api/order/page').length).toBeGreaterThan(before)
  // Only YS13 is listed now, so there is no doubt whose details open.
  await tap('查看详情')
  const detail = '/promotionpages/presale/order_detail/order_detail?order_id=13'
  expect(formatAddress(topScreen.value)).toBe(detail)
})

test('the balance pays a part of the final payment only if the customer wants that', async () => {
  // Registered before anything else, so the storage is emptied even if a later step fails.
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
  })
  const { page, shows, tap, sentTo } = openScreen(
    withPopups(OrderList),
    '/promotionpages/presale/order_list/order_list',
    {
      'presale/api/order/page': { code: 0, timestamp: now, data: { list: orders } },
      'memberaccount/info': { balance: '10.00', balance_money: '20.00' },
      'pay/type': { pay_type: 'wechatpay' },
      'pay/getBalanceConfig': { balance_show: 1 },
      'member/info': { member_id: 7 },
      'presale/api/order/payFinal': { code: -1, message: '活动太火爆' },
    },
  )
  await shows('待付尾款：￥69.00')
  await tap('支付尾款')
  // Both kinds of balance count: 10.00 + 20.00 = 30.00 is available. Until the customer switches
  // it on, the full 69.00 is due; afterwards it is 39.00.
  await shows('支付金额69.00元 余额抵扣 可用¥30.00')
  page.querySelector<HTMLElement>('[aria-label=余额抵扣]')?.click()
  await shows('支付金额39.00元')
  await tap('确认支付')
  // The shop refuses the payment, so the order stays open and can be paid again below.
  await expect.poll(() => notice.title).toBe('活动太火爆')
  expect(sentTo('presale/api/order/payFinal')).toMatchObject([{ order_id: '12', is_balance: '1' }])
  // The customer decides anew for each payment.
  for (const popup of openPopups()) popup.close()
  // The full 69.00 shows that the switch is off again, though it was on a moment ago.
  await tap('支付尾款')
  await shows('支付金额69.00元 余额抵扣 可用¥30.00')
})
