/*
 * Opens the lists of customers and salesmen with prepared answers and checks what a user reads and
 * what the shop is asked. The table covers the facts of each row, with fallbacks for missing ones.
 * The other tests go through tabs and search, reloads when customers leave, and the filter by
 * level. Some replace a property of the `answers` object while the screen is open, so that later
 * requests get the new reply.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import { topScreen } from '@/platform/screens'
import Valet from '../../tosubcontract/valet/team/team.vue'
import Team from './businessList.vue'
import Everybody from './q_businessList.vue'

/**
 * Only the first customer gets these in the table below. The second goes without, to show the
 * fallbacks of 0 orders and ¥0.00.
 */
const sales = { total_order_count: 3, total_order_money: '1080.50' }
const customers = [
  { member_id: 1, nickname: '济仁诊所', username: 'jiren', mobile: '13800000104', erp_uid: '8001' },
  { member_id: 2, nickname: '康宁大药房', username: 'kangning', erp_uid: '8002' },
]
const [first, second] = customers
/**
 * The labels stand without values because these customers have neither a registration time nor a
 * type.
 */
const noFacts = '注册时间：客户类型：'

test.each<[string, Component, string, Record<string, object>, string[]]>([
  [
    'customers of a salesman',
    Team,
    '/subcontractingPages/businessList/businessList?level=3',
    { myTeamList: { total: 2, data: [{ ...first, ...sales, full_address: '浙江省-杭州市' }, second] } },
    [
      `济仁诊所 所属区域：浙江省-杭州市 客户账号：jiren ${noFacts} 下单数：3 下单总额：¥1080.50 最后下单时间：暂无`,
      `康宁大药房 所属区域：暂无 客户账号：kangning ${noFacts} 下单数：0 下单总额：¥0.00 最后下单时间：暂无`,
      '合计2人',
    ],
  ],
  [
    'customers of everybody',
    Everybody,
    '/subcontractingPages/businessList/q_businessList?type=member',
    { getMemberCountList: { total: 2, data: [{ ...first, ...sales, salesman_name: '林晓' }, second] } },
    [
      `jiren ${noFacts} 客户电话：13800000104 业务员：林晓 下单数：3 下单总额：￥1080.50`,
      `kangning ${noFacts} 客户电话：暂无 业务员：暂无 下单数：0 下单总额：￥0.00`,
    ],
  ],
  [
    'salesmen of a manager',
    Team,
    '/subcontractingPages/businessList/businessList?level=1',
    {
      myTeamList: {
        total: 2,
        data: [
          { member_id: 118, level: 2, salesman_name: '赵明远', next_salesman_count: 2, member_count: 16 },
          { member_id: 115, level: 3, salesman_name: '林晓', member_count: 13, order_money: '433.90' },
        ],
      },
    },
    [
      '赵明远 暂无手机号 ￥0.00 月销售额 账号：区域：下级业务员：2 销售订单',
      '林晓 暂无手机号 ￥433.90 月销售额 账号：区域：客户数：13 销售订单',
    ],
  ],
  [
    'customers to order for',
    Valet,
    '/tosubcontract/valet/team/team',
    { memberList: { list: [{ ...first, full_address: '浙江省' }, second] } },
    [
      '济仁诊所 ERPID：8001 账号：jiren 电话：13800000104 地址：浙江省 切换',
      '康宁大药房 ERPID：8002 账号：kangning 电话：- 地址：- 切换',
    ],
  ],
])('of the %s, each has its own facts', async (_, view, address, answers, texts) => {
  const screen = openScreen(view, address, answers)
  for (const text of texts) await screen.shows(text)
})

// Each step changes the total or the rows, so `shows` can only succeed with the new reply: 2, then
// 31, then none.
test('a salesman’s customers are counted and searched in the chosen tab', async () => {
  const answers = { myTeamList: { total: 2, data: customers } }
  const screen = openScreen(Team, '/subcontractingPages/businessList/businessList?level=3', answers)
  await screen.shows('合计 2 人')
  answers.myTeamList = { total: 31, data: customers.slice(1) }
  await screen.tap('未下单')
  await screen.shows('合计 31 人')
  expect(screen.text()).not.toContain('济仁诊所')
  answers.myTeamList = { total: 0, data: [] }
  await screen.enter('请输入客户名称', '济仁')
  await screen.shows('暂无数据')
  expect(screen.text()).not.toContain('合计')
  // An array must match in length too, so this also proves that there were just three requests,
  // and that the search stayed in the second tab.
  expect(screen.sentTo('myTeamList')).toMatchObject([
    { tab_state: '1' },
    { tab_state: '2' },
    { tab_state: '2', keyword: '济仁' },
  ])
  expect(topScreen.value.title).toBe('我的客户')
})

// Follows the number of requests: 1 for opening, 2 after the first customer leaves, 3 for coming
// back, 4 after the second leaves.
test('each customer who leaves a salesman makes the list load again, but only once', async () => {
  const leaving = (member_id: number, unbind_time: string) => ({
    member_id,
    unbind_warning: '即将自动解绑',
    unbind_time,
  })
  // The clock isn't faked here, so both times must have passed when the test runs. Otherwise the
  // reload wouldn't come before the poll gives up.
  const [first, second] = [leaving(1, '2026-01-01 09:00:00'), leaving(2, '2026-01-02 09:00:00')]
  const list = { total: 1, data: [first] }
  const answers = { myTeamList: list }
  const screen = openScreen(Team, '/subcontractingPages/businessList/businessList?level=3', answers)
  // The reload brings the same customer again, with the same time in the past. That must not start
  // another reload, or the list would load without end.
  await expect.poll(() => screen.sentTo('myTeamList').length).toBe(2)
  // The shop still sends the first one.
  answers.myTeamList = { total: 2, data: [first, second] }
  screen.comeBack()
  await expect.poll(() => screen.sentTo('myTeamList').length).toBe(4)
  // The poll stops as soon as it sees 4. The pause gives a fifth request time to appear before the
  // final count.
  await wait(50)
  expect(screen.sentTo('myTeamList')).toHaveLength(4)
})

// 全部 has to work as a choice of its own: after level 2 it must clear the field again, not leave 2
// in place.
test('the national agent can look at salesmen of all levels again', async () => {
  const salesmen = { salesmanList: { total: 1, data: [{ salesman_account: 'a' }] } }
  const address = '/subcontractingPages/businessList/q_businessList?type=salesman'
  const { shows, tap, sentTo, control } = openScreen(Everybody, address, salesmen)
  await shows('合计 1 人')
  for (const level of ['二级', '全部']) {
    await tap('筛选')
    await tap(level)
    expect(await control(level)).toMatchObject({ ariaPressed: 'true' })
    await tap('确定')
  }
  // The first entry is the request on opening, the others are from the two confirmations.
  await expect.poll(() => sentTo('salesmanList').map(({ level }) => level)).toEqual(['', '2', ''])
})
