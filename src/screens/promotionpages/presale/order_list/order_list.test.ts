import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '../../../../../tests/support/openScreen'
import OrderList from './order_list.vue'

const now = Math.floor(Date.now() / 1000)
const sums = { presale_deposit_money: '20.00', final_money: '69.00', order_money: '89.00', num: 2 }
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
  await shows('共2件商品 待付尾款：￥69.00')
  expect(numbers()).toEqual(['YS12'])
  expect((await control('支付尾款')).matches(':disabled')).toBe(false)
  await tap('待付款')
  await shows('待付定金：￥20.00')
  expect(numbers()).toEqual(['YS11'])
  await tap('全部')
  await shows('合计：￥89.00')
  expect(numbers()).toEqual(['YS11', 'YS12', 'YS13'])
  expect(sentTo('presale/api/order/page').at(-1)).toMatchObject({ order_status: '' })
  await tap('已完成')
  await expect.poll(numbers).toEqual(['YS13'])
  await tap('查看详情')
  const detail = '/promotionpages/presale/order_detail/order_detail?order_id=13'
  expect(formatAddress(topScreen.value)).toBe(detail)
})
