/*
 * Opens each list screen with an empty answer and waits for the words that tell the user there is
 * nothing. One test body serves the whole table, so a row differs only in its view, the request it
 * answers, the shape of the empty answer and the text. A screen that fails on an empty list, or
 * stays blank, never shows its text and so fails its row.
 */
import type { Component } from 'vue'
import { test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Zones from '../controlSales/goodsPage/index.vue'
import Reservations from '../highseasPage/myUserReservationInfo/myUserReservationInfo.vue'
import Packages from '../tosubcontract/combinedPackage/combinedPackage.vue'
import CustomerOrders from '../tosubcontract/customerorder/list/list.vue'
import SignRecord from '../tosubcontract/history/history.vue'
import Groups from '../tosubcontract/membersalControl/list/index.vue'
import ManagedZones from '../tosubcontract/membersalControl/index/index.vue'
import ZoneOrders from '../tosubcontract/membersalControl/menberprderlist/list.vue'
import OpenZones from '../tosubcontract/salControl/index/index.vue'
import ZoneGoods from '../tosubcontract/salControl/list/index.vue'
import Varieties from '../tosubcontract/varieties/list/list.vue'
import Rewards from './awardList/awardList.vue'
import Cart from './businessList/cart.vue'
import ItemTasks from './businessMyTask/itemTask.vue'
import CustomerTask from './businessMyTask/monthlyCustomerTask.vue'
import Sales from './businessMyTask/monthlySales.vue'
import AllTasks from './businessMyTask/q_businessMyTask.vue'
import CashOut from './cashOut/cashOut.vue'
import Statements from './cashOut/statistics.vue'
import Online from './mydataList/mydataList.vue'
import Regions from './region/region.vue'

// The empty list has to sit where the screen looks for it: bare as [], under data, or under list.
// The wording belongs to each screen, as in 暂无推荐客户 for sign-ins or 暂无提现记录 for earnings. A key may
// be shorter than the path used elsewhere: the cart is answered by 'goodslists' here and by
// 'cart/goodslists' in comeBack.test.ts.
test.each<[string, Component, string, object, string]>([
  ['zones', Zones, 'salecontrol/lists', { data: [] }, '暂无数据'],
  ['reservations', Reservations, 'memberAppointmentList', [], '暂无数据'],
  ['packages', Packages, 'bundling/page', { list: [] }, '暂无数据~'],
  ['customers’ orders', CustomerOrders, 'getAgentOrderList', { list: [] }, '暂无数据'],
  ['sign-ins', SignRecord, 'getSignRecord', { list: [] }, '暂无推荐客户'],
  ['customer groups', Groups, 'saleMemberGroup', [], '暂无商品'],
  ['managed zones', ManagedZones, 'saleControlSalerList', [], '暂无商品'],
  ['orders of a zone', ZoneOrders, 'order/lists', { list: [] }, '暂无数据'],
  ['open zones', OpenZones, 'saleControlList', [], '暂无数据'],
  ['goods of a zone', ZoneGoods, 'pagecomponents', { list: [] }, '暂无商品'],
  ['goods for customers', Varieties, 'goodsListSc', { list: [] }, '暂无商品'],
  ['rewards', Rewards, 'rewardList', { data: [] }, '暂无数据'],
  ['goods in a cart', Cart, 'goodslists', [], '暂无数据'],
  ['tasks for goods', ItemTasks, 'salesmanTaskGoodsList', { data: [] }, '暂无数据'],
  ['customers of a task', CustomerTask, 'salesmanCustomer', { data: [] }, '暂无数据'],
  ['sales for a task', Sales, 'salesmanTaskOrder', { data: [] }, '暂无数据'],
  ['tasks', AllTasks, 'getSalesmanTask', { data: [] }, '暂无数据'],
  ['earnings', CashOut, 'Withdrawal/statistics', [], '暂无提现记录'],
  ['statements', Statements, 'Withdrawal/statistics', [], '暂无信息'],
  ['online customers', Online, 'onlineCustomerList', [], '暂无数据'],
  ['regions', Regions, 'getRegionList', [], '暂无数据'],
])('a user without %s reads that there are none', async (_, view, path, answer, text) => {
  // The view is passed in directly, so one address serves all rows. It has no query, which means
  // that screens must also cope without a member_id, level or type.
  const { shows } = openScreen(view, '/subcontractingPages/empty', { [path]: answer })
  await shows(text)
})
