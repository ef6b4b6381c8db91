/*
 * Checks where the buttons of several screens lead and with which parameters. `screens` holds a
 * screen, its address and its answers under a name, and each row of the table picks one by that
 * name. The row then gives the text of a button and the path and query that have to be open after
 * the tap. Most lists hold two records and the test taps the last match, so an id taken from the
 * wrong record shows in the query.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Pool from '../highseasPage/highseasMain/highseasMain.vue'
import Business from './business/business.vue'
import Team from './businessList/businessList.vue'
import AllTasks from './businessMyTask/q_businessMyTask.vue'
import Activity from './mydata/mydata.vue'
import Totals from './statistics/statistics.vue'

/**
 * Gives 客户1 and 客户2. The rows below expect the second, with member_id 2.
 */
const customers = [1, 2].map((member_id) => ({ member_id, nickname: `客户${member_id}` }))
/**
 * The two ids of a salesman differ, 4 and 104 for 业务员4, so a query that mixes them up doesn't
 * match.
 */
const salesmen = [3, 4].map((id) => ({
  member_id: 100 + id,
  salesman_id: id,
  salesman_name: `业务员${id}`,
  level: 3,
}))
const folder = '/subcontractingPages'
/**
 * Parameters of an address are strings, so the expected values are too, even where the records
 * hold numbers.
 */
const varieties = { showCar: 'false', showCommission: 'true' }
const member = { member_id: '2' }
const theirs = { level: '3', salesman_id: '4' }

/**
 * 总代理 and 工作台 open the same screen at the same address. Only the account_type of the staff record,
 * 1 or 0, makes their buttons lead to different places. The salesman_id 9 in the address of 客户
 * appears in none of its records.
 */
const screens: Record<string, [Component, string, Record<string, object>]> = {
  客户: [Team, 'businessList/businessList?level=3&salesman_id=9', { myTeamList: { data: customers } }],
  业务员: [Team, 'businessList/businessList?level=1', { myTeamList: { data: salesmen } }],
  公海: [
    Pool,
    '../highseasPage/highseasMain/highseasMain?type=all',
    { getPublicMemberList: { list: customers } },
  ],
  任务: [
    AllTasks,
    'businessMyTask/q_businessMyTask',
    { getSalesmanTask: { data: [{ task_id: 1 }, { task_id: 2 }] } },
  ],
  奖励: [Totals, 'statistics/statistics?type=reward', { getSalesmanRewardCount: { data: salesmen } }],
  数据: [Activity, 'mydata/mydata?salesman_id=4', { myData: {} }],
  总代理: [
    Business,
    'business/business',
    { 'Salesman/info': { account_type: 1 }, getNationalAgencyInfo: { today_order_count: 2 } },
  ],
  工作台: [Business, 'business/business', { 'Salesman/info': { account_type: 0, salesman_id: 4, level: 3 } }],
}

// A query may combine several sources: 订单列表 takes the member_id 2 from the tapped customer, but
// the salesman_id 9 from the address of the list.
test.each<[string, string, string, Record<string, string>]>([
  ['客户', '购物车', `${folder}/businessList/cart`, member],
  ['客户', '足迹', '/otherpages/member/footprint/footprint', member],
  ['客户', '订单列表', '/pages/order/list/list', { ...member, ifAllType: 'true', salesman_id: '9' }],
  ['业务员', '业务员4', `${folder}/businessList/businessList`, { ...theirs, member_id: '104' }],
  ['业务员', '销售订单', `${folder}/order/order`, { salesman: '业务员4', salesman_id: '4' }],
  ['业务员', '数据统计', `${folder}/mydata/mydata`, theirs],
  ['业务员', '任务统计', `${folder}/businessMyTask/businessMyTask`, theirs],
  ['公海', '客户2', '/highseasPage/userReservation/userReservation', { ...member, showPhone: 'false' }],
  ['任务', '任务名称', `${folder}/businessMyTask/q_businessMyTaskDetails`, { task_id: '2' }],
  ['奖励', '业务员4', `${folder}/awardList/awardList`, { salesman_id: '4' }],
  ['数据', '在线客户量', `${folder}/mydataList/mydataList`, { salesman_id: '4' }],
  ['数据', '预约客户量', '/highseasPage/myUserReservationInfo/myUserReservationInfo', { salesman_id: '4' }],
  ['数据', '客户下单量', `${folder}/orderDetails/orderDetails`, { salesman_id: '4', timeType: '1' }],
  [
    '数据',
    '客户访问量',
    `${folder}/customerVisits/customerVisits`,
    { salesman_id: '4', timeType: '1', type: '2' },
  ],
  ['总代理', '今日订单', `${folder}/order/q_order`, { transfer: 'today' }],
  ['总代理', '当月订单', `${folder}/order/q_order`, { transfer: 'month' }],
  ['总代理', '客户数量', `${folder}/businessList/q_businessList`, { type: 'member' }],
  ['总代理', '业务员', `${folder}/businessList/q_businessList`, { type: 'salesman' }],
  ['总代理', '品种查询', '/pages/goods/list/list', { ...varieties, ifAllType: 'true' }],
  ['工作台', '品种查询', '/pages/goods/list/list', varieties],
  ['工作台', '今日订单', `${folder}/order/order`, { transfer: 'today', salesman_id: '4' }],
  ['工作台', '当月订单', `${folder}/order/order`, { transfer: 'month', salesman_id: '4' }],
  ['工作台', '总订单量', `${folder}/order/order`, { salesman_id: '4' }],
  ['工作台', '客户数量', `${folder}/businessList/businessList`, theirs],
  ['工作台', '奖励金额', `${folder}/awardList/awardList`, {}],
  ['工作台', '提现中', `${folder}/cashOut/list`, {}],
])('%s: the last “%s” opens %s with %j', async (name, way, path, query) => {
  // A misspelt name fails with that name as its message.
  const [view, address, answers] = screens[name] ?? expect.fail(name)
  const { page, shows } = openScreen(view, `${folder}/${address}`, answers)
  await shows(way)
  // A button may hold more than its label, such as a figure, so containing the text is enough.
  const ways = [...page.querySelectorAll<HTMLElement>('button')].filter(({ textContent }) =>
    textContent.includes(way),
  )
  // In a list with two records this is the button of the second one, for example 数据统计 of salesman
  // 4 and not of salesman 3.
  ways.at(-1)?.click()
  await expect.poll(() => topScreen.value.path).toBe(path)
  // A parameter too many fails as well as a missing one. For 业务员4 the new screen has the same path
  // as the old one, so there the query is what tells them apart.
  expect(topScreen.value.query).toEqual(query)
})
