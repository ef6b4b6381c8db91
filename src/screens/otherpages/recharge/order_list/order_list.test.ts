/*
 * Opens the list of recharges with four records, each lacking different fields, and compares the
 * whole text of each one. A record without a time or a gift must show neither, rather than a value
 * from its neighbour.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Recharges from './order_list.vue'

test('each recharge has its own time, price and gifts', async () => {
  // Months count from 0, so 2 is March. The time is built in the local zone and divided by 1000,
  // because the record holds seconds.
  const create_time = new Date(2026, 2, 5, 9, 7, 2).getTime() / 1000
  const { page } = openScreen(Recharges, '/otherpages/recharge/order_list/order_list', {
    'order/page': {
      list: [
        { order_no: 'CZ1', create_time, buy_price: '480.00', point: 50 },
        { order_no: 'CZ2', buy_price: '12.00' },
        { order_no: 'CZ3', buy_price: '100.00', growth: 5 },
        { order_no: 'CZ4', buy_price: '100.00', coupon_id: '7' },
      ],
    },
  })
  const records = () =>
    [...page.querySelectorAll('article')].map(({ textContent }) => textContent.replace(/\s+/g, ''))
  await expect
    .poll(records)
    .toEqual([
      'CZ1充值成功2026-03-0509:07:02￥480.00赠送:50积分',
      'CZ2充值成功￥12.00',
      'CZ3充值成功￥100.00赠送:5成长值',
      'CZ4充值成功￥100.00优惠券x1',
    ])
})
