/*
 * Taps on one row in each of seventeen lists and compares the full address of the screen that
 * opens. All lists get the same row, in which every id has its own number, so the number in the
 * address tells which field the link was made from. A new list needs only a table entry with its
 * screen, the path it loads from and the expected address.
 */
import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import BoxGoods from '../otherpages/blindBox/goods_list/goods_list.vue'
import BlindBoxes from '../otherpages/blindBox/list/list.vue'
import Packets from '../otherpages/hongbao/list/list.vue'
import Bale from './bale/detail/detail.vue'
import Bargains from './bargain/list/list.vue'
import OwnBargains from './bargain/my_bargain/my_bargain.vue'
import GroupBuys from './groupbuy/list/list.vue'
import TradeUps from './huangou/list/list.vue'
import GroupPurchases from './pintuan/list/list.vue'
import PointGoods from './point/list/goods_list.vue'
import PointMall from './point/list/parts/PointMall.vue'
import Presales from './presale/list/list.vue'
import OwnPresales from './presale/order_list/order_list.vue'
import GroupRebates from './rebate/rebate/list.vue'
import TopicGoods from './topics/detail/detail.vue'
import Topics from './topics/list/list.vue'
import Wholesale from './wholesale/list/list.vue'

/** All ids differ, so a link with the wrong one is noticed. */
const row = {
  id: 1,
  sku_id: 2,
  goods_id: 3,
  topic_id: 4,
  bargain_id: 5,
  launch_id: 6,
  groupbuy_id: 7,
  pintuan_id: 8,
  presale_id: 9,
  hongbao_id: 10,
  blindbox_id: 11,
  order_id: 12,
  goods_name: '热敷贴',
  sku_name: '热敷贴',
  name: '热敷贴',
  topic_name: '热敷贴',
  blindbox_name: '热敷贴',
}

// The name in the address often differs from the field in the row. A bargain of the customer opens
// with id=6 from launch_id, a group rebate passes pintuan_id 8 as pinfan_id, and a presale passes
// presale_id 9 as id. The customer's own presale is the one to watch: its order_id is 1, taken
// from id, and not the 12 that the row has under order_id.
test.each<[string, Component, string, string]>([
  ['goods in a blind box', BoxGoods, 'goods/info', '/pages/goods/detail/detail?sku_id=2'],
  ['a blind box', BlindBoxes, 'blindbox/api/goods/page', '/otherpages/blindBox/index/index?blindbox_id=11'],
  ['a red packet', Packets, 'hongbao/lists', '/otherpages/hongbao/index/index?hongbao_id=10'],
  ['goods for a bale', Bale, 'goodssku/page', '/pages/goods/detail/detail?sku_id=2'],
  [
    'goods for a bargain',
    Bargains,
    'bargain/api/goods/page',
    '/promotionpages/bargain/detail/detail?bargain_id=5',
  ],
  ['a customer’s bargain', OwnBargains, 'bargain/launchPage', '/promotionpages/bargain/launch/launch?id=6'],
  [
    'a group-buy',
    GroupBuys,
    'groupbuy/api/goods/page',
    '/promotionpages/groupbuy/detail/detail?groupbuy_id=7',
  ],
  ['a trade-up', TradeUps, 'pintuan/api/goods/page', '/promotionpages/pintuan/detail/detail?pintuan_id=8'],
  [
    'a group purchase',
    GroupPurchases,
    'pintuan/api/goods/page',
    '/promotionpages/pintuan/detail/detail?pintuan_id=8',
  ],
  [
    'goods for points',
    PointGoods,
    'pointexchange/api/goods/page',
    '/promotionpages/point/detail/detail?id=1',
  ],
  [
    'goods in the mall for points',
    PointMall,
    'pointexchange/api/goods/page',
    '/promotionpages/point/detail/detail?id=1',
  ],
  ['a presale', Presales, 'presale/api/goods/page', '/promotionpages/presale/detail/detail?id=9'],
  [
    'a customer’s presale',
    OwnPresales,
    'presale/api/order/page',
    '/promotionpages/presale/order_detail/order_detail?order_id=1',
  ],
  [
    'a group rebate',
    GroupRebates,
    'pinfan/api/goods/page',
    '/promotionpages/rebate/rebate/detail?pinfan_id=8',
  ],
  [
    'goods of a campaign',
    TopicGoods,
    'topicgoods/page',
    '/promotionpages/topics/goods_detail/goods_detail?id=1',
  ],
  ['a campaign', Topics, 'topic/page', '/promotionpages/topics/detail/detail?topic_id=4&title=热敷贴'],
  ['wholesale goods', Wholesale, 'wholesale/api/goods/page', '/pages/goods/detail/detail?sku_id=2'],
])('a tap on %s in a list opens what was tapped', async (_, screen, path, address) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The ids in the address of the list, 20 to 22, lie outside the 1 to 12 of the row. A link that
  // took the id of the screen instead of the tapped row would therefore fail. The row is offered
  // as list and as goods_list, since the screens don't all read the same field.
  const { page } = openScreen(screen, '/promotionpages/rows/list?id=20&topic_id=21&blindbox_id=22', {
    [path]: { count: 1, page_count: 1, list: [row], goods_list: [row] },
    'bale/detail': { status: 1 },
  })
  // Finds nothing until the list has loaded. Looking for a button also means that the name has to
  // be part of something that can be tapped, not just text.
  const target = () =>
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes('热敷贴'))
  // Repeats the search until a button turns up, and hands it over for the click.
  const button = await vi.waitUntil(target, { timeout: 10_000 })
  button.click()
  // The title of a campaign contains Chinese characters, which may be percent-encoded in an
  // address; decoding lets the table keep them readable. The comparison is exact, so a missing or
  // additional parameter fails too.
  await expect.poll(() => decodeURIComponent(formatAddress(topScreen.value))).toBe(address)
})
