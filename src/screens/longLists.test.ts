/*
 * Puts many screens with paged lists through the same two checks, with rows that have nearly all
 * their ids in common. A screen that tells its rows apart by the wrong field would confuse them.
 * The table gives each screen the endpoint to answer and the one field that differs; rowOf builds
 * the rows, and open serves them in a reply that suits all the screens. The first check needs a
 * second page to arrive, the second a reordered first page. A new long list is covered by adding
 * an entry to the table.
 */
import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { appState } from '@/services/appState'
import { noteChange } from '@/services/changes'
import { openScreen } from '@tests/openScreen'
import SaleZones from './controlSales/goodsPage/index.vue'
import Prizes from './otherpages/blindBox/goods_list/goods_list.vue'
import BlindBoxes from './otherpages/blindBox/list/list.vue'
import OpenedBoxes from './otherpages/blindBox/my_box/parts/OpenedBoxes.vue'
import OwnPrizes from './otherpages/blindBox/my_prize/my_prize.vue'
import CommissionLedger from './otherpages/fenxiao/bill/parts/CommissionLedger.vue'
import FollowedGoods from './otherpages/fenxiao/follow/follow.vue'
import GoodsToSpread from './otherpages/fenxiao/goods_list/goods_list.vue'
import SubTeam from './otherpages/fenxiao/municipal/municipal.vue'
import TeamOrders from './otherpages/fenxiao/order/order.vue'
import MemberOrders from './otherpages/fenxiao/relation/relation.vue'
import Team from './otherpages/fenxiao/team/team.vue'
import Coupons from './otherpages/goods/coupon/coupon.vue'
import Packets from './otherpages/hongbao/list/list.vue'
import PacketGroups from './otherpages/hongbao/my_hongbao/parts/PacketGroups.vue'
import Stores from './otherpages/index/storelist/storelist.vue'
import Courses from './otherpages/liveList/liveList.vue'
import BankAccounts from './otherpages/member/account/account.vue'
import Addresses from './otherpages/member/address/address.vue'
import Collection from './otherpages/member/collection/collection.vue'
import Footprints from './otherpages/member/footprint/footprint.vue'
import Invoices from './otherpages/member/invoiceList/invoiceList.vue'
import Withdrawals from './otherpages/member/withdrawal/withdrawal.vue'
import Notices from './otherpages/notice/list/list.vue'
import Refunds from './otherpages/order/activist/activist.vue'
import Recharges from './otherpages/recharge/order_list/order_list.vue'
import Notes from './otherpages/store_notes/note_list/note_list.vue'
import Catalogue from './pages/goods/list/list.vue'
import Orders from './pages/order/list/list.vue'
import Bale from './promotionpages/bale/detail/detail.vue'
import BargainHelpers from './promotionpages/bargain/launch/launch.vue'
import BargainGoods from './promotionpages/bargain/list/list.vue'
import OwnBargains from './promotionpages/bargain/my_bargain/my_bargain.vue'
import GroupBuys from './promotionpages/groupbuy/list/list.vue'
import TradeUps from './promotionpages/huangou/list/list.vue'
import GroupPurchases from './promotionpages/pintuan/list/list.vue'
import OwnGroups from './promotionpages/pintuan/my_spell/my_spell.vue'
import PointGoods from './promotionpages/point/list/goods_list.vue'
import PointMall from './promotionpages/point/list/parts/PointMall.vue'
import Exchanges from './promotionpages/point/order_list/order_list.vue'
import PresaleGoods from './promotionpages/presale/list/list.vue'
import OwnPresales from './promotionpages/presale/order_list/order_list.vue'
import GroupRebates from './promotionpages/rebate/rebate/list.vue'
import FlashSales from './promotionpages/seckill/list/parts/SeckillSlots.vue'
import TopicGoods from './promotionpages/topics/detail/detail.vue'
import Topics from './promotionpages/topics/list/list.vue'
import Wholesale from './promotionpages/wholesale/list/list.vue'
import Rewards from './subcontractingPages/awardList/awardList.vue'
import CustomersOfMonth from './subcontractingPages/businessMyTask/monthlyCustomerTask.vue'
import OrdersOfMonth from './subcontractingPages/businessMyTask/monthlySales.vue'
import Tasks from './subcontractingPages/businessMyTask/q_businessMyTask.vue'
import Visits from './subcontractingPages/customerVisits/customerVisits.vue'
import SalesOrders from './subcontractingPages/order/order.vue'
import AgencyOrders from './subcontractingPages/order/q_order.vue'
import OrderingCustomers from './subcontractingPages/orderDetails/orderDetails.vue'
import Totals from './subcontractingPages/statistics/statistics.vue'
import Packages from './tosubcontract/combinedPackage/combinedPackage.vue'
import ZoneTeam from './tosubcontract/membersalControl/team/team.vue'
import TeamSales from './tosubcontract/salesstatistics/team/team.vue'
import Customers from './tosubcontract/valet/team/team.vue'
import Discounts from './tosubcontract/newdiscount/list/list.vue'
import GoodsForCustomer from './tosubcontract/varieties/list/list.vue'

/** What rows may share. */
const ids =
  'id sku_id goods_id order_id order_goods_id member_id topic_id launch_id bargain_id pintuan_id groupbuy_id presale_id ' +
  'exchange_id hongbao_id group_id blindbox_id blindbox_goods_id bl_id store_id note_id course_id coupon_type_id task_id ' +
  'salesman_id username order_no out_trade_no create_time'
/** Where the screens find a text that tells a row from the others. */
const texts =
  'name sku_name goods_name nickname topic_name blindbox_name bl_name exchange_name course_name coupon_name store_name ' +
  'note_title title type_name transfer_type_name salesman_name member_name realname money buy_price'

/**
 * Gives every name in the list the same value: 'name title' with '5' becomes { name: '5', title:
 * '5' }. The names are split at single spaces, so each piece of a list that goes on in the next
 * line has to end with one, or two names would merge into one field.
 */
const fieldsWith = (names: string, value: string) =>
  Object.fromEntries(names.split(' ').map((name) => [name, value]))

/** Lists with the end of the path of their endpoint, and the field that tells their rows apart. */
const lists: [string, Component, string, string][] = [
  ['goods in blind boxes', Prizes, 'goods/info', 'sku_id'],
  ['blind boxes', BlindBoxes, 'blindbox/api/goods/page', 'blindbox_id'],
  ['opened blind boxes', OpenedBoxes, 'myBlindbox', 'blindbox_id'],
  ['prizes from blind boxes', OwnPrizes, 'Blindbox/box', 'blindbox_goods_id'],
  ['red packets', Packets, 'hongbao/lists', 'hongbao_id'],
  ['groups for red packets', PacketGroups, 'hongbao/launchPage', 'group_id'],
  ['goods for a bale', Bale, 'goodssku/page', 'sku_id'],
  ['helpers in a bargain', BargainHelpers, 'bargain/record', 'member_id'],
  ['goods for bargains', BargainGoods, 'bargain/api/goods/page', 'bargain_id'],
  ['a customer’s bargains', OwnBargains, 'bargain/launchPage', 'launch_id'],
  ['group-buys', GroupBuys, 'groupbuy/api/goods/page', 'groupbuy_id'],
  ['trade-ups', TradeUps, 'pintuan/api/goods/page', 'pintuan_id'],
  ['group purchases', GroupPurchases, 'pintuan/api/goods/page', 'pintuan_id'],
  ['a customer’s groups', OwnGroups, 'pintuan/api/order/page', 'id'],
  ['goods for points', PointGoods, 'pointexchange/api/goods/page', 'id'],
  ['goods in the mall for points', PointMall, 'pointexchange/api/goods/page', 'id'],
  ['exchanges', Exchanges, 'pointexchange/api/order/page', 'order_id'],
  ['presales', PresaleGoods, 'presale/api/goods/page', 'presale_id'],
  ['a customer’s presales', OwnPresales, 'presale/api/order/page', 'id'],
  ['group rebates', GroupRebates, 'pinfan/api/goods/page', 'pintuan_id'],
  ['flash sales', FlashSales, 'seckillgoods/page', 'sku_id'],
  ['goods of a campaign', TopicGoods, 'topicgoods/page', 'id'],
  ['campaigns', Topics, 'topic/page', 'topic_id'],
  ['wholesale goods', Wholesale, 'wholesale/api/goods/page', 'sku_id'],
  ['packages', Packages, 'bundling/page', 'bl_id'],
  ['zones', SaleZones, 'salecontrol/lists', 'id'],
  ['commissions', CommissionLedger, 'account/page', 'id'],
  ['goods that a distributor follows', FollowedGoods, 'goodscollect/page', 'sku_id'],
  ['goods to spread', GoodsToSpread, 'fenxiao/api/goods/page', 'sku_id'],
  ['a distributor’s team', SubTeam, 'fenxiao/subTeam', 'member_id'],
  ['orders of the team', TeamOrders, 'order/newPage', 'order_id'],
  ['orders of a member', MemberOrders, 'order/newMemberPage', 'order_id'],
  ['members of the team', Team, 'fenxiao/team', 'member_id'],
  ['coupons', Coupons, 'typepagelists', 'coupon_type_id'],
  ['stores', Stores, 'store/page', 'store_id'],
  ['courses', Courses, 'live/page', 'course_id'],
  ['bank accounts', BankAccounts, 'memberbankaccount/page', 'id'],
  ['addresses', Addresses, 'memberaddress/page', 'id'],
  ['followed goods', Collection, 'goodscollect/page', 'sku_id'],
  ['goods looked at', Footprints, 'goodsbrowse/page', 'id'],
  ['invoices', Invoices, 'member/invoice', 'id'],
  ['withdrawals', Withdrawals, 'memberwithdraw/page', 'id'],
  ['notices', Notices, 'notice/page', 'id'],
  ['refunds', Refunds, 'orderrefund/lists', 'order_goods_id'],
  ['recharges', Recharges, 'memberrecharge/api/order/page', 'order_no'],
  ['notes', Notes, 'notes/lists', 'note_id'],
  ['goods', Catalogue, 'goodssku/page', 'sku_id'],
  ['orders', Orders, 'order/lists', 'order_id'],
  ['rewards', Rewards, 'Salesman/rewardList', 'id'],
  ['customers in a month', CustomersOfMonth, 'Salesman/salesmanCustomer', 'username'],
  ['orders in a month', OrdersOfMonth, 'Salesman/salesmanTaskOrder', 'order_no'],
  ['tasks', Tasks, 'getSalesmanTask', 'task_id'],
  ['visits', Visits, 'customerVisitNum', 'username'],
  ['customers’ orders', SalesOrders, 'SalesmanOrder/page', 'order_no'],
  ['all orders', AgencyOrders, 'getNationalAgencyPage', 'order_no'],
  ['customers who order', OrderingCustomers, 'customerOrderNum', 'username'],
  ['salesmen', Totals, 'getSalesmanRewardCount', 'salesman_id'],
  ['customers for a zone', ZoneTeam, 'fenxiao/team', 'member_id'],
  ['sales in the team', TeamSales, 'fenxiao/saleLists', 'member_id'],
  ['customers to order for', Customers, 'salesmanAgent/memberList', 'member_id'],
  ['discounts', Discounts, 'Discount/page', 'sku_id'],
  ['goods to order for a customer', GoodsForCustomer, 'goodsListSc', 'sku_id'],
]

/** Rows only differ in the field `id` and in their texts. Their other ids are all `shared`. */
const rowOf = (id: string, number: number, shared = 7) => ({
  ...fieldsWith(ids, String(shared)),
  ...fieldsWith(texts, String(number)),
  order_goods: [{ sku_name: String(number) }],
  [id]: number,
})

/** Opens a screen with the rows that `rowsFor` gives for a request. */
function open(screen: Component, path: string, rowsFor: (page: string, size: number) => object[]) {
  // Whatever a screen asks about, the answer is that it is on, so no list stays hidden because its
  // feature is off.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The component is passed in, so one path does for all the screens. The ids in the query are
  // there for the screens that need to know whose list they show.
  return openScreen(screen, '/promotionpages/long/list?id=7&topic_id=7&blindbox_id=7', {
    // Both parameters arrive as text, so the page is compared with '2' and the size is turned into
    // a number. A request without a page_size gives NaN, for which Array.from makes no rows at
    // all.
    [path]: ({ page = '', page_size }: Record<string, string>) => {
      const list = rowsFor(page, Number(page_size))
      // The same rows go out under each name, so a screen finds them whichever one it reads. The
      // page count is 2 even when the second page turns out to be empty.
      return { page_count: 2, count: 99, list, data: list, goods_list: list }
    },
    'seckill/lists': { list: [{ id: 7, seckill_start_time: 0, seckill_end_time: 86399 }] },
    'bargain/info': { launch_id: 7 },
    'bale/detail': { status: 1 },
    'notes/group': [{ group_id: 7 }],
  })
}

// Each entry of the table becomes a test of its own, with its first text in the title.
test.each(lists)('a long list of %s shows all of them, however much they have in common', async (...list) => {
  const [, screen, path, id] = list
  // The first page is as full as the screen asked for: a size of 10 gives rows 1 to 10. A short
  // one could pass for the end of the list. Row 8888 is alone on the second page and differs from
  // the others only in its own id and its texts, so a list that dropped repeated ids of another
  // kind would lose it.
  const { shows } = open(screen, path, (page, size) =>
    page === '2' ? [rowOf(id, 8888)] : Array.from({ length: size }, (_, index) => rowOf(id, index + 1)),
  )
  await shows('8888')
})

test.each(lists)('when %s change places, each still shows just once', async (...[, screen, path, id]) => {
  // With sku_id as the field, the first row has sku_id 7001 and '7' in its other ids, and the
  // second has 7002 and again '7'. The third has '8' there, so those ids tell it from the other
  // two but don't tell these two from each other.
  const [first, second, third] = [rowOf(id, 7001), rowOf(id, 7002), rowOf(id, 7003, 8)]
  // The reply reads this variable at each request, so a later assignment changes what the screen
  // gets next.
  let rows = [first, second, third]
  // The second page is empty here, or the same three rows would come twice and spoil the counts.
  const { text, shows, comeBack } = open(screen, path, (page) => (page === '2' ? [] : rows))
  await shows('7003')
  /** How often the screen names each row. */
  const counts = () => ['7001', '7002', '7003'].map((name) => text().split(name).length - 1)
  // A screen may name a row more than once, since its number stands in all the text fields: with a
  // name and a price, it counts 2. So the counts are compared with these and not with 1.
  const before = counts()
  // A row that was never shown would count 0 both times, and the comparison at the end would pass
  // without proving anything.
  expect(before).not.toContain(0)
  // The last row moves to the front, so 1, 2, 3 becomes 3, 1, 2. The new order has to be in place
  // before the screen is told of a change and returned to, because that is when it may ask again.
  rows = [third, first, second]
  noteChange()
  comeBack()
  // Waits for the new order to be on the screen. While the list is empty, both positions are -1,
  // and the wait goes on.
  await expect.poll(() => text().indexOf('7003') < text().indexOf('7001')).toBe(true)
  // A row that was left behind at its old place would raise its count, and one that got lost would
  // lower it.
  expect(counts()).toEqual(before)
})
