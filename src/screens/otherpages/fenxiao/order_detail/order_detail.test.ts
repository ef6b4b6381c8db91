/*
 * Opens one order and checks that its amounts and labels are taken from the right fields.
 */
import { test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import OrderDetail from './order_detail.vue'

test('an item of an order has a unit price, a sum for all units, and its commission', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { shows } = openScreen(OrderDetail, '/otherpages/fenxiao/order_detail/order_detail?id=31', {
    'order/info': {
      order_no: 'DD7',
      sku_name: '枸杞子',
      price: '9.00',
      num: 3,
      real_goods_money: '26.00',
      commission_level: 2,
      commission: '0.50',
      is_settlement: 1,
    },
  })
  // Three units at 9.00 would make 27.00, but 26.00 is expected. The sum has to come from
  // real_goods_money and not be multiplied on the screen.
  await shows('共3件商品已结算枸杞子￥9.00×3合计：￥26.00')
  await shows('订单编号：DD7 分佣层级：2级 返佣金额：￥0.50')
})
