/*
 * Opens many screens that show money with every known money field set to 19.90, and searches the
 * whole text for a sum that has lost its last zero. The same record answers each request, alone or
 * in a list, so a row of the table needs just a name and a screen. The check has two steps: a sum
 * must be there first, and then none may have a single decimal.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import BoxGoods from '../otherpages/blindBox/goods_list/goods_list.vue'
import BlindBox from '../otherpages/blindBox/index/index.vue'
import BlindBoxes from '../otherpages/blindBox/list/list.vue'
import RedPackets from '../otherpages/hongbao/list/list.vue'
import Launch from './bargain/launch/launch.vue'
import Bargains from './bargain/list/list.vue'
import OwnBargains from './bargain/my_bargain/my_bargain.vue'
import Combo from './combo/detail/detail.vue'
import GroupBuys from './groupbuy/list/list.vue'
import GroupPurchases from './pintuan/list/list.vue'
import GroupOrders from './pintuan/my_spell/my_spell.vue'
import GroupShare from './pintuan/share/share.vue'
import PointGoods from './point/list/goods_list.vue'
import Presales from './presale/list/list.vue'
import PresaleOrder from './presale/order_detail/order_detail.vue'
import PresaleOrders from './presale/order_list/order_list.vue'
import Rebates from './rebate/rebate/list.vue'
import TopicGoods from './topics/detail/detail.vue'
import Wholesale from './wholesale/list/list.vue'

/**
 * In seconds, two and a half hours after this module loads, so that groups and offers with an end
 * are still open while the tests run.
 */
const soon = Date.now() / 1000 + 9000
/**
 * The names of sums across all the screens below. A new screen whose sum has another name needs
 * that name here, or the sum is missing from its answers and goes unchecked.
 */
const moneyFields = [
  'price',
  'new_price',
  'money',
  'floor_price',
  'curr_price',
  'bl_price',
  'promotion_price',
  'groupbuy_price',
  'pintuan_price',
  'discount_price',
  'order_money',
  'member_price',
  'presale_deposit',
  'presale_price',
  'presale_deposit_money',
  'presale_money',
  'final_money',
  'goods_money',
  'delivery_money',
  'topic_price',
  'min_price',
  'max_price',
]

test.each([
  ['blind boxes', BlindBoxes],
  ['a blind box', BlindBox],
  ['the goods in blind boxes', BoxGoods],
  ['red packets', RedPackets],
  ['bargains', Bargains],
  ['a bargain', Launch],
  ['a customer’s own bargains', OwnBargains],
  ['a package', Combo],
  ['group-buys', GroupBuys],
  ['group purchases', GroupPurchases],
  ['a customer’s own groups', GroupOrders],
  ['a customer’s own group', GroupShare],
  ['goods for points', PointGoods],
  ['presales', Presales],
  ['a booked order', PresaleOrder],
  ['booked orders', PresaleOrders],
  ['group rebates', Rebates],
  ['a campaign', TopicGoods],
  ['wholesale goods', Wholesale],
])('each sum on the screen of %s has two decimals', async (_, screen) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The value 19.90 is chosen for its final zero: a screen that turns the string into a number and
  // prints it shows 19.9. The other fields give the record an identity, a state and a time that
  // the different screens can work with.
  const one = {
    ...Object.fromEntries(moneyFields.map((field) => [field, '19.90'])),
    id: 1,
    launch_id: 1,
    group_id: 1,
    sku_id: 1,
    status: 0,
    pay_type: 1,
    pintuan_status: 2,
    order_status: 1,
    group_end_time: soon,
    end_time: soon,
    sale_control: { view_price: 1, is_member_by: 1 },
  }
  const page = { list: [one] }
  // Requests for pages get the record in a `list`, those for details get it bare, and some get it
  // both ways, as with `goods_list`.
  const { text } = openScreen(screen, '/promotionpages/whole/sums?id=1&topic_id=1&bl_id=1', {
    'goods/page': page,
    'topicgoods/page': page,
    'order/page': page,
    'bargain/launchPage': page,
    'bargain/record': page,
    'hongbao/lists': page,
    'goods/bargainingList': [one],
    'goods/info': { ...one, goods_list: [one] },
    'bargain/info': one,
    'bundling/detail': { ...one, bundling_goods: [one] },
    'order/detail': one,
  })
  // Without this wait the next check would pass on a screen that is still empty.
  await expect.poll(text).toContain('19.90')
  // Finds a digit, a point and exactly one more digit: 19.9 matches, while in 19.90 the second
  // decimal rules it out. Up to six characters before it are caught too, so a failure shows which
  // sum it was.
  expect(text().match(/.{0,6}\d\.\d(?!\d)/g)).toBeNull()
})
