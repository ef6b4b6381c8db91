/*
 * Opens screens of a shop that refuses one request and checks what the user gets to read. In the
 * first table the refused request loads the content of a screen, and the refusal's message has to
 * appear on the screen itself. In the second a button sends it, so the message has to appear as a
 * notice while the same screen stays open. Both tables share one refusal, and each row names the
 * path that gets it.
 */
import type { Component } from 'vue'
import { afterEach, expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Pool from '../highseasPage/highseasMain/highseasMain.vue'
import Customer from '../highseasPage/userReservation/userReservation.vue'
import Visit from '../highseasPage/writeInfo/writeInfo.vue'
import CustomerOrders from '../tosubcontract/customerorder/list/list.vue'
import Business from './business/business.vue'
import Tasks from './businessMyTask/businessMyTask.vue'
import Task from './businessMyTask/q_businessMyTaskDetails.vue'
import Reward from './cashOut/reward.vue'
import Activity from './mydata/mydata.vue'
import Regions from './region/region.vue'
import Stockout from './stockout/stockout.vue'

afterEach(() => localStorage.clear())

/** The shop also refuses with codes above 0. */
const refusal = { code: 1, message: '今日不可操作', data: {} }

test.each<[string, Component, string, string]>([
  ['tasks', Tasks, 'businessMyTask/businessMyTask', 'salesmanCentre'],
  ['salesmen of a task', Task, 'businessMyTask/q_businessMyTaskDetails?task_id=1', 'getSalesmanTaskDetail'],
  ['figures of customers', Activity, 'mydata/mydata', 'myData'],
  ['sales regions', Regions, 'region/region', 'getRegionList'],
  ['figures of all salesmen', Business, 'business/business', 'getNationalAgencyInfo'],
  ['customers of the pool', Pool, '../highseasPage/highseasMain/highseasMain', 'getPublicMemberList'],
  [
    'reservations',
    Customer,
    '../highseasPage/userReservation/userReservation?member_id=1',
    'getMemberAppointmentDetail',
  ],
  ['customers’ orders', CustomerOrders, '../tosubcontract/customerorder/list/list', 'getAgentOrderList'],
])('a user who may not see the %s reads why', async (_, view, address, path) => {
  // The staff record is answered in each row, so the path of the row is the one request that is
  // refused.
  const { shows } = openScreen(view, `/subcontractingPages/${address}`, {
    'Salesman/info': { account_type: 1, salesman_id: 15 },
    [path]: refusal,
  })
  await shows(refusal.message)
})

test.each<[string, Component, string, string[], string, string]>([
  ['payout', Reward, 'cashOut/reward', ['全部提现'], '提现', 'Withdrawal/apply'],
  [
    'visit',
    Visit,
    '../highseasPage/writeInfo/writeInfo?member_id=1',
    ['电话拜访', '拜访时间', '下一步', '确定'],
    '保存',
    'addVisitInfo',
  ],
  ['shortage', Stockout, 'stockout/stockout', [], '提交', 'stockoutLog'],
])('a %s that the shop refuses isn’t called a success', async (_, view, address, steps, button, path) => {
  // The notice is shared by all rows, and each of them expects the same message. Without this
  // reset a row could pass on what the row before it left behind.
  notice.shown = false
  const screen = openScreen(view, `/subcontractingPages/${address}`, {
    'Withdrawal/info': { withdrawal_money: '100.00', config: { min: 10, max: 20_000, rate: 1 } },
    'memberbankaccount/defaultinfo': { withdraw_type: 'bank' },
    withdrawalList: { data: [] },
    'member/info': { member_id: 7, nickname: '林晓' },
    'Salesman/info': { salesman_id: 15 },
    myTeamList: { data: [] },
    [path]: refusal,
  })
  // Only the shortage form has these fields. The value 1 also suits the quantity.
  for (const field of ['商品名称', '商品规格', '厂家', '缺货数量'])
    if (view === Stockout) await screen.enter(field, '1')
  // These taps fill in the rest of the form: the payout takes the whole amount with one tap, while
  // the visit needs its kind and a time.
  for (const step of steps) await screen.tap(step)
  // Read after the steps, so the comparison at the end starts from the screen on which the button
  // is tapped.
  const { path: opened } = topScreen.value
  await screen.tap(button)
  // Gives false until a notice is visible, so a title alone doesn't count.
  await expect.poll(() => notice.shown && notice.title).toBe(refusal.message)
  expect(topScreen.value.path).toBe(opened)
})
