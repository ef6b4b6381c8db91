/*
 * Opens screens with different parameters and checks the request that each one sends, and its
 * title where one is expected. The table holds the address, the view, the title, the path and the
 * fields that must be sent. The clock is fixed in March 2026, because many screens fill in the
 * current month when no time is given. The tested paths get no prepared rows, as only the request
 * matters here.
 */
import type { Component } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import SelectMember from '../otherpages/selectMember/selectMember.vue'
import Rewards from './awardList/awardList.vue'
import Team from './businessList/businessList.vue'
import Tasks from './businessMyTask/businessMyTask.vue'
import CustomerTask from './businessMyTask/monthlyCustomerTask.vue'
import Sales from './businessMyTask/monthlySales.vue'
import ItemTasks from './businessMyTask/itemTask.vue'
import Statements from './cashOut/statistics.vue'
import CashOut from './cashOut/cashOut.vue'
import Commission from './commission/commission.vue'
import Visits from './customerVisits/customerVisits.vue'
import Activity from './mydata/mydata.vue'
import SalesmanOrders from './order/order.vue'
import AgencyOrders from './order/q_order.vue'
import Orders from './orderDetails/orderDetails.vue'

/**
 * What visits and orders by customer ask for when no `timeType` is given: the current month as
 * both start and end. With `timeType=3` the start stays empty instead.
 */
const month = { startTime: '2026-03', endTime: '2026-03' }

// The expected values are strings, as they are sent. For sales orders, `transfer=month` becomes
// 2026-03-01 to 2026-03-31, and `2026-01~2026-02` runs from the first day of January to
// 2026-02-28. One screen can appear with two paths, as the national agent's orders do, because it
// loads both a page and a count.
test.each<[string, Component, string, string, object]>([
  [
    'businessList/businessList?level=3&member_id=5',
    Team,
    '我的客户',
    'myTeamList',
    { type: '1', member_id: '5', tab_state: '1' },
  ],
  [
    'businessList/businessList?level=2',
    Team,
    '我的团队',
    'myTeamList',
    { type: '2', sort: 'reg_time', order: 'desc' },
  ],
  [
    'awardList/awardList?salesman_id=4&month=2026-02',
    Rewards,
    '',
    'rewardList',
    { salesman_id: '4', month: '2026-02' },
  ],
  ['businessMyTask/businessMyTask', Tasks, '我的任务', 'salesmanCentre', { time: '2026-03' }],
  [
    'businessMyTask/businessMyTask?salesman_id=4',
    Tasks,
    '他的任务',
    'salesmanCentre',
    { time: '2026-03', salesman_id: '4' },
  ],
  [
    'businessMyTask/monthlySales?task_id=3&time=2026-02',
    Sales,
    '',
    'salesmanTaskOrder',
    { task_id: '3', time: '2026-02' },
  ],
  [
    'businessMyTask/monthlyCustomerTask?task_id=3&time=2026-02',
    CustomerTask,
    '',
    'salesmanCustomer',
    { task_id: '3', time: '2026-02' },
  ],
  [
    'businessMyTask/itemTask?time=2026-02',
    ItemTasks,
    '',
    'salesmanTaskGoodsList',
    { type: '2', time: '2026-02' },
  ],
  ['cashOut/statistics', Statements, '', 'SalesmanWithdrawal/statistics', { withdraw_type: '0', type: '' }],
  ['cashOut/statistics?type=reward', Statements, '', 'SalesmanWithdrawal/statistics', { type: 'reward' }],
  ['cashOut/cashOut', CashOut, '', 'SalesmanWithdrawal/statistics', { withdraw_type: '1' }],
  [
    'commission/commission?goodsId=7',
    Commission,
    '',
    'getGoodsCommission',
    { goods_id: '7', promotion_type: '0' },
  ],
  [
    'commission/commission?goodsId=7&ifAllType=true',
    Commission,
    '',
    'getCommissionList',
    { goods_id: '7', promotion_type: '0' },
  ],
  [
    'customerVisits/customerVisits?type=1&salesman_id=4',
    Visits,
    '',
    'customerVisitNum',
    { type: '1', salesman_id: '4', ...month },
  ],
  [
    'customerVisits/customerVisits?type=2&timeType=3',
    Visits,
    '',
    'customerVisitNum',
    { type: '2', timeType: '3', startTime: '' },
  ],
  ['orderDetails/orderDetails?salesman_id=4', Orders, '', 'customerOrderNum', { salesman_id: '4', ...month }],
  [
    'orderDetails/orderDetails?timeType=3',
    Orders,
    '',
    'customerOrderNum',
    { timeType: '3', startTime: '', endTime: '' },
  ],
  ['mydata/mydata', Activity, '我的数据', 'myData', { timeType: '1' }],
  ['mydata/mydata?salesman_id=4', Activity, '他的数据', 'myData', { timeType: '1', salesman_id: '4' }],
  [
    'order/order?transfer=month&salesman_id=4',
    SalesmanOrders,
    '',
    'SalesmanOrder/page',
    { create_time: '2026-03-01', end_time: '2026-03-31', salesman_id: '4', status: '0' },
  ],
  [
    'order/q_order?goods_id=7&salesman_name=林晓',
    AgencyOrders,
    '',
    'getNationalAgencyPage',
    { goods_id: '7', salesman_name: '林晓', create_time: '' },
  ],
  [
    'order/q_order?goods_id=7&transfer=2026-01~2026-02',
    AgencyOrders,
    '',
    'getOrderCount',
    { goods_id: '7', create_time: '2026-01-01', end_time: '2026-02-28' },
  ],
  [
    '../otherpages/selectMember/selectMember?type=salseman',
    SelectMember,
    '',
    'myTeamList',
    { type: '1', keyword: '' },
  ],
])('opened as %s, a screen asks for what its parameters name', async (address, view, title, path, fields) => {
  // Only `Date` is faked. Faking the timers too would stall the polling below. The time has no
  // zone, so it is read as local time, and noon keeps the day at 5 March wherever the test runs.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  // The user's own id is 9, so a request for salesman 4 can only have taken that number from the
  // address.
  const screen = openScreen(view, `/subcontractingPages/${address}`, {
    'Salesman/info': { salesman_id: 9 },
  })
  // An array must match in length as well, so a second request to the same path would fail here.
  // Within the request, fields that aren't named in the table are ignored.
  await expect.poll(() => screen.sentTo(path)).toMatchObject([fields])
  // An empty title in the table means that the title isn't checked.
  if (title) expect(topScreen.value.title).toBe(title)
})
