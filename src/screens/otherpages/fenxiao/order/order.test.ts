/*
 * Walks through the tabs and the state filter of a distributor's orders and checks what the latest
 * request asks for. Tab and state are independent, so changing one must keep the other.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Order from './order.vue'

test('the orders of a distributor follow each tab and state', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, sentTo, shows } = openScreen(Order, '/otherpages/fenxiao/order/order?type=1', {
    'order/newPage': { list: [] },
  })
  // Before the first request, both values are undefined, which lets the polling go on.
  const asked = () => {
    const { is_settlement, order_status } = sentTo('order/newPage').at(-1) ?? {}
    return [is_settlement, order_status]
  }
  await shows('暂无待结算订单')
  expect(asked()).toEqual(['1', ''])
  for (const [name, status] of [
    ['待支付', '0'],
    ['待发货', '1'],
    ['已发货', '3'],
    ['已完成', '10'],
  ] as const) {
    await tap('筛选')
    await tap(name)
    await tap('确定')
    await expect.poll(asked).toEqual(['1', status])
  }
  await tap('已退款')
  // The tab has changed to 3, while 10 is still there from 已完成.
  await expect.poll(asked).toEqual(['3', '10'])
  await shows('暂无已退款订单')
})
