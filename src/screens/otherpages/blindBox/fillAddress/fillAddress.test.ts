/*
 * Opens the page for sending a prize, picks local delivery and checks the request that works out
 * the price. The goods come from the prize's details, not from the address of the page.
 */
import { expect, onTestFinished, test } from 'vitest'
import { lastDelivery } from '@/features/checkout/delivery/delivery'
import { openScreen } from '@tests/openScreen'
import FillAddress from './fillAddress.vue'

const way = (name: string, title: string) => ({ name, title })

test('a customer has a prize sent in the chosen way, without spending a coupon on it', async () => {
  // The chosen way of delivery and both storages outlast the screen, and would otherwise decide
  // how the next test starts.
  onTestFinished(() => {
    lastDelivery.remove()
    localStorage.clear()
    sessionStorage.clear()
  })
  const address = '/otherpages/blindBox/fillAddress/fillAddress?blindbox_goods_id=8&out_trade_no=T8'
  const { tap, shows, sentTo } = openScreen(FillAddress, address, {
    'order/boxDetail': { sku_id: 70, sku_name: '红枣姜茶', sku_image: 'tea.png', blindbox_id: 1 },
    'ordercreate/payment': {
      pay_money: '19.90',
      member_address: { name: '王敏', mobile: '13800000101', full_address: '甲市', address: '三路 3 号' },
      member_account: { mobile: '13800000101' },
      shop_goods_list: {
        express_type: [way('express', '快递配送'), way('local', '同城配送')],
        coupon_list: [{ coupon_id: 7, coupon_name: '满减券', money: '10.00', type: 'reward' }],
      },
    },
    'ordercreate/calculate': { pay_money: '19.90' },
  })
  await shows('红枣姜茶')
  await tap('同城配送')
  // Choosing a way leads to a new calculation, so the latest one counts. Its coupon must be empty
  // although the reply above offers one.
  await expect
    .poll(() => sentTo('ordercreate/calculate').at(-1))
    .toMatchObject({ sku_id: '70', delivery: expect.stringContaining('local'), coupon: '{}' })
})
