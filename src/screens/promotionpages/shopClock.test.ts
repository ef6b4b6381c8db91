/*
 * Opens each screen of the table with answers whose timestamp lies two hours behind the device’s
 * clock, and reads the remaining time from the text. One record holds the fields that these
 * different screens need, and it is wrapped in the shape of each request, so a single body serves
 * the whole table.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import RedPacket from '../otherpages/hongbao/index/index.vue'
import Bale from './bale/detail/detail.vue'
import BargainGoods from './bargain/detail/detail.vue'
import Launch from './bargain/launch/launch.vue'
import Bargains from './bargain/list/list.vue'
import OwnBargains from './bargain/my_bargain/my_bargain.vue'
import GroupBuy from './groupbuy/detail/detail.vue'
import GroupOrders from './pintuan/my_spell/my_spell.vue'
import Invitation from './pintuan/order/order.vue'
import GroupShare from './pintuan/share/share.vue'
import Presale from './presale/detail/detail.vue'

test.each([
  ['a bale', Bale],
  ['goods for a bargain', BargainGoods],
  ['a bargain', Launch],
  ['the running bargains', Bargains],
  ['a customer’s own bargains', OwnBargains],
  ['a group-buy', GroupBuy],
  ['a customer’s own groups', GroupOrders],
  ['an invitation to a group', Invitation],
  ['a customer’s own group', GroupShare],
  ['a presale', Presale],
  ['a red packet', RedPacket],
])('the time left for %s is right even if the phone’s clock is two hours ahead', async (_, screen) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // Both times are in seconds. The end lies 5400 after the server’s time, so 90 minutes are left,
  // but it is already 1800 seconds past by the phone’s own clock.
  const timestamp = Math.floor(Date.now() / 1000) - 7200
  const end_time = timestamp + 5400
  const one = {
    id: 1,
    launch_id: 1,
    group_id: 1,
    hongbao_id: 1,
    status: 0,
    pintuan_status: 2,
    pintuan_num: 5,
    pintuan_count: 2,
    goods_state: 1,
    stock: 9,
    bargain_stock: 9,
    end_time,
    group_end_time: end_time,
  }
  // The timestamp stands beside the data, not in it, and is the one sign of the server’s time that
  // a screen gets.
  const answer = (data: object) => ({ code: 0, timestamp, data })
  const { text } = openScreen(screen, '/promotionpages/shop/clock?id=1&pintuan_id=1&group_id=1', {
    'bale/detail': answer({ ...one, status: 1, num: 3, price: '29.90' }),
    'goods/detail': answer({ goods_sku_detail: one }),
    'bargain/info': answer(one),
    'goods/bargainingList': answer([one]),
    'bargain/launchPage': answer({ list: [one] }),
    'order/page': answer({ list: [one] }),
    'order/detail': answer(one),
    'pintuangroup/info': answer(one),
    'hongbao/info': answer({ ...one, status: 1, group_info: { ...one, num: 3 } }),
  })
  // The pattern takes 01:30:00 and anything from 01:20:00 to 01:29:59, so the seconds spent on
  // mounting and polling don’t matter. A countdown by the phone’s clock would have nothing left to
  // show.
  await expect.poll(text).toMatch(/01:(30:00|2\d:\d\d)/)
})
