/*
 * Opens nine list screens with nothing to list and checks the sentence that each shows instead.
 * The last column of the table is the address behind 去逛逛; where it is empty, the button must be
 * missing.
 */
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Prizes from '../otherpages/game/record/record.vue'
import Bargains from './bargain/my_bargain/my_bargain.vue'
import GroupBuys from './groupbuy/list/list.vue'
import TradeUps from './huangou/list/list.vue'
import GroupPurchases from './pintuan/list/list.vue'
import Groups from './pintuan/my_spell/my_spell.vue'
import Exchanges from './point/order_list/order_list.vue'
import Presales from './presale/order_list/order_list.vue'
import Rebates from './rebate/rebate/my_rebate.vue'

test.each([
  ['bargains', Bargains, '暂无砍价订单', '/promotionpages/bargain/list/list'],
  ['group purchases', Groups, '暂无拼团订单', '/promotionpages/pintuan/list/list'],
  ['group rebates', Rebates, '暂无拼团返利订单', '/promotionpages/rebate/rebate/list'],
  ['presales', Presales, '暂无预售订单', ''],
  ['exchanges', Exchanges, '暂无积分兑换数据', ''],
  ['prizes', Prizes, '暂无中奖记录', ''],
  ['group purchases on offer', GroupPurchases, '暂无拼团', ''],
  ['trade-ups on offer', TradeUps, '暂无换购', ''],
  ['group-buys on offer', GroupBuys, '暂无团购', ''],
])(
  'an empty list of %s says so, and offers “去逛逛” only where that leads to some',
  async (_, screen, reason, route) => {
    vi.spyOn(appState, 'isOn').mockReturnValue(true)
    const none = { count: 0, page_count: 0, list: [] }
    // The screens ask different routes for their lists, so the same empty page is given under all
    // four.
    const { shows, tap, text } = openScreen(screen, '/promotionpages/empty/list', {
      'order/page': none,
      'goods/page': none,
      'bargain/launchPage': none,
      'game/recordPage': none,
    })
    await shows(reason)
    // Checked in both directions: a missing button fails the first three rows, and a needless one
    // fails the others.
    expect(text().includes('去逛逛')).toBe(Boolean(route))
    // Without a route there is no button to tap, and the test ends here.
    if (!route) return
    await tap('去逛逛')
    await expect.poll(() => formatAddress(topScreen.value)).toBe(route)
  },
)
