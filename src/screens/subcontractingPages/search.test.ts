/*
 * Runs two tests over one table of lists that can be searched. The first looks for a name that
 * isn't found, expects the text for an empty list, and clears the field to get the person back.
 * The second types one character and holds back the answer, to see that the old rows stay
 * meanwhile. In both the answer is a function of the request's fields, so what a screen shows
 * depends on what it really sent.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Pool from '../highseasPage/highseasMain/highseasMain.vue'
import SelectMember from '../otherpages/selectMember/selectMember.vue'
import Valet from '../tosubcontract/valet/team/team.vue'
import Team from './businessList/businessList.vue'
import Everybody from './businessList/q_businessList.vue'
import Visits from './customerVisits/customerVisits.vue'
import Orders from './orderDetails/orderDetails.vue'
import Totals from './statistics/statistics.vue'

/**
 * Some lists hold customers and others salesmen, so the name that the tests look for stands in
 * both `nickname` and `salesman_name`.
 */
const person = {
  member_id: 1,
  nickname: '济仁诊所',
  username: 'jiren',
  salesman_account: 'jiren',
  salesman_name: '济仁诊所',
}

/**
 * The entries of a row are its name in the title, the screen, the address, the path that is asked,
 * the label of the search field, the request field that carries the text, and the text of an empty
 * list. Some screens appear twice, because the query of their address changes the label or even
 * the path and the request field.
 */
const lists: [string, Component, string, string, string, string, string][] = [
  [
    'customers',
    Team,
    'businessList/businessList?level=3',
    'myTeamList',
    '请输入客户名称',
    'keyword',
    '暂无数据',
  ],
  [
    'salesmen of a manager',
    Team,
    'businessList/businessList?level=1',
    'myTeamList',
    '请输入业务员姓名',
    'keyword',
    '暂无数据',
  ],
  [
    'customers of everybody',
    Everybody,
    'businessList/q_businessList?type=member',
    'getMemberCountList',
    '请输入客户名称/账号',
    'keyword',
    '暂无数据',
  ],
  [
    'salesmen',
    Everybody,
    'businessList/q_businessList?type=salesman',
    'salesmanList',
    '请输入业务员姓名',
    'salesman_name',
    '暂无数据',
  ],
  [
    'visits',
    Visits,
    'customerVisits/customerVisits',
    'customerVisitNum',
    '请输入客户账户、客户名称首字母',
    'keyword',
    '暂无数据',
  ],
  [
    'orders by customer',
    Orders,
    'orderDetails/orderDetails',
    'customerOrderNum',
    '请输入客户账户、客户名称首字母',
    'keyword',
    '暂无数据~',
  ],
  [
    'totals',
    Totals,
    'statistics/statistics?type=reward',
    'getSalesmanRewardCount',
    '请输入业务员姓名/电话',
    'keyword',
    '暂无数据',
  ],
  [
    'customers of the pool',
    Pool,
    '../highseasPage/highseasMain/highseasMain?type=all',
    'getPublicMemberList',
    '请输入客户名称或账号',
    'search_text',
    '暂无数据',
  ],
  [
    'customers to order for',
    Valet,
    '../tosubcontract/valet/team/team',
    'memberList',
    '请输入客户ID或客户名称首字母',
    'search',
    '暂未绑定客户',
  ],
  [
    'customers to choose from',
    SelectMember,
    '../otherpages/selectMember/selectMember',
    'getOrderCustomer',
    '请输入客户姓名/账号/电话',
    'keyword',
    '暂无客户',
  ],
  [
    'salesman’s customers to choose from',
    SelectMember,
    '../otherpages/selectMember/selectMember?type=salseman',
    'myTeamList',
    '请输入客户名称/账号',
    'keyword',
    '暂无客户',
  ],
]

/**
 * One path answers with a bare array. The others get the rows under both `data` and `list`, so a
 * screen finds them under either name.
 */
const listOf = (path: string, rows: object[]) =>
  path === 'getOrderCustomer' ? rows : { data: rows, list: rows }

test.each(lists)(
  'the %s can be searched, and what was found before goes',
  async (_, view, address, path, field, name, empty) => {
    const screen = openScreen(view, `/subcontractingPages/${address}`, {
      // Only 康宁 finds nobody. An empty or absent text finds the person, which is why clearing the
      // field brings the row back.
      [path]: (fields) => listOf(path, fields[name] === '康宁' ? [] : [person]),
    })
    await screen.shows('济仁诊所')
    await screen.enter(field, '康宁')
    await screen.tap('搜索')
    await screen.shows(empty)
    // The text for an empty list could also stand beside old rows, so their absence is checked
    // separately.
    expect(screen.text()).not.toContain('济仁诊所')
    await screen.tap('清空')
    await screen.shows('济仁诊所')
    await expect.poll(() => screen.text()).not.toContain(empty)
  },
)

// The visits are only searched after a tap on "搜索".
test.each(lists.filter(([name]) => name !== 'visits'))(
  'the %s stay in view while the user types, until others are found',
  async (_, view, address, path, field, name) => {
    const screen = openScreen(view, `/subcontractingPages/${address}`, {
      // With a text the promise never settles, which holds the screen at the moment between
      // question and answer.
      [path]: (fields) => (fields[name] ? new Promise(() => undefined) : listOf(path, [person])),
    })
    await screen.shows('济仁诊所')
    await screen.enter(field, '康')
    // Proves that typing alone has sent the search. Before that, the row would be in view anyway.
    await expect.poll(() => screen.sentTo(path).at(-1)).toMatchObject({ [name]: '康' })
    expect(screen.text()).toContain('济仁诊所')
  },
)
