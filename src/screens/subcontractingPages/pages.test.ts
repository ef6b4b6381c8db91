/*
 * Runs one paging test over many list screens. Every screen gets three overlapping pages of ten
 * rows, and must load on until an empty page, while showing a row that appears on two pages just
 * once. The rows carry little more than the fields that tell them apart, so a list that compares
 * the wrong field shows too many rows or too few.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Pool from '../highseasPage/highseasMain/highseasMain.vue'
import Reservations from '../highseasPage/myUserReservationInfo/myUserReservationInfo.vue'
import Valet from '../tosubcontract/valet/team/team.vue'
import Rewards from './awardList/awardList.vue'
import Team from './businessList/businessList.vue'
import Everybody from './businessList/q_businessList.vue'
import ItemTasks from './businessMyTask/itemTask.vue'
import AllTasks from './businessMyTask/q_businessMyTask.vue'
import Statements from './cashOut/statistics.vue'
import Visits from './customerVisits/customerVisits.vue'
import SalesmanOrders from './order/order.vue'
import Orders from './orderDetails/orderDetails.vue'
import Totals from './statistics/statistics.vue'

const person = (id: number) => ({ member_id: id, nickname: `客户${id}`, username: `kh${id}` })

// Each case gives a name, the view, its address, the path that it loads from and a function that
// builds the row for a number. For reservations, 10 and 11 become customers 0 and 1 at the same
// time 5, so neither the customer nor the time is enough to identify a row.
test.each<[string, Component, string, string, (id: number) => object]>([
  ['customers', Team, 'businessList/businessList?level=3', 'myTeamList', person],
  [
    'customers of everybody',
    Everybody,
    'businessList/q_businessList?type=member',
    'getMemberCountList',
    person,
  ],
  [
    'salesmen',
    Everybody,
    'businessList/q_businessList?type=salesman',
    'salesmanList',
    (id) => ({ salesman_account: `a${id}` }),
  ],
  ['rewards', Rewards, 'awardList/awardList', 'rewardList', (id) => ({ id })],
  [
    'tasks for goods',
    ItemTasks,
    'businessMyTask/itemTask',
    'salesmanTaskGoodsList',
    (goods_id) => ({ goods_id, task_id: 1 }),
  ],
  ['tasks', AllTasks, 'businessMyTask/q_businessMyTask', 'getSalesmanTask', (task_id) => ({ task_id })],
  ['visits', Visits, 'customerVisits/customerVisits', 'customerVisitNum', person],
  ['orders by customer', Orders, 'orderDetails/orderDetails', 'customerOrderNum', person],
  ['sales orders', SalesmanOrders, 'order/order', 'SalesmanOrder/page', (id) => ({ order_no: `DD${id}` })],
  [
    'totals',
    Totals,
    'statistics/statistics?type=reward',
    'getSalesmanRewardCount',
    (salesman_id) => ({ salesman_id }),
  ],
  ['statements', Statements, 'cashOut/statistics', 'SalesmanWithdrawal/statistics', (id) => ({ id })],
  [
    'customers of the pool',
    Pool,
    '../highseasPage/highseasMain/highseasMain?type=all',
    'getPublicMemberList',
    person,
  ],
  ['customers to order for', Valet, '../tosubcontract/valet/team/team', 'memberList', person],
  [
    'reservations',
    Reservations,
    '../highseasPage/myUserReservationInfo/myUserReservationInfo',
    'memberAppointmentList',
    // A customer can be reserved again, and several at the same time.
    (id) => ({ ...person(id % 2), appointment_time: `${id >> 1}` }),
  ],
])(
  'the %s of the next page follow, and one that moved on to it shows once',
  async (_, view, address, path, row) => {
    // While the user scrolled, another one was added before them.
    const pages = [1, 10, 19].map((first) => Array.from({ length: 10 }, (__, index) => row(first + index)))
    const screen = openScreen(view, `/subcontractingPages/${address}`, {
      [path]: ({ page }) => {
        const data = pages[Number(page) - 1] ?? []
        // The paths matched here answer with the bare array. The others find their rows under
        // `data` or `list`, so both are given.
        return /Reservation|Withdrawal|Appointment/.test(path) ? data : { data, list: data }
      },
    })
    const rows = () => screen.page.querySelectorAll('article, .detail-block').length
    await screen.shows('没有更多了')
    // The pages hold 1 to 10, 10 to 19 and 19 to 28. That makes 30 rows, of which 10 and 19 come
    // twice, so 28 remain.
    await expect.poll(rows).toBe(28)
    // The third page is still full, so only the empty fourth one can end the list.
    expect(screen.sentTo(path).map(({ page }) => page)).toEqual(['1', '2', '3', '4'])
  },
)
