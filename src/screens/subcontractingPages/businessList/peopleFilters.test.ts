/*
 * Fills in the filters of the people lists and checks the fields of the request that follows. The
 * first test enters values by their labels and confirms; the second confirms a filter, resets it
 * and looks at what is left of the search. Both read the last request to the list's path, because
 * opening the screen may already have sent some.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Pool from '../../highseasPage/highseasMain/highseasMain.vue'
import Team from './businessList.vue'
import Everybody from './q_businessList.vue'

const folder = '/subcontractingPages/businessList'
/**
 * Regions by the id of their parent. A request without `pid` counts as 0 and gets the provinces,
 * 33 gives its cities and 3301 its districts.
 */
const places: Record<string, object[]> = {
  0: [{ id: 33, name: '浙江省' }],
  33: [{ id: 3301, name: '杭州市' }],
  3301: [{ id: 330106, name: '西湖区' }],
}
const place = { province_id: '33', city_id: '3301', district_id: '330106' }
/**
 * The key is the parent's id and the asked level with a space between: choosing 11 asks for level
 * 3, so `11 3` answers.
 */
const regions: Record<string, object[]> = {
  '': [{ region_id: 1, name: '华东大区' }],
  '1 2': [{ region_id: 11, name: '浙江省区' }],
  '11 3': [{ region_id: 111, name: '杭州城西' }],
}

// Each case has a title, the screen, its address, the path of its list, what is entered by label,
// and the fields the shop must get.
test.each<[string, Component, string, string, Record<string, string>, object]>([
  [
    'customers of a salesman',
    Team,
    `${folder}/businessList?level=3`,
    'myTeamList',
    {
      客户类型: '2',
      省份: '33',
      城市: '3301',
      区县: '330106',
      业务员: '林',
      最少: '1',
      最多: '9',
      最低: '89',
      最高: '100',
    },
    {
      member_label: '2',
      ...place,
      salesman_name: '林',
      min_order_count: '1',
      max_order_count: '9',
      min_order_money: '89',
      max_order_money: '100',
    },
  ],
  [
    'customers of everybody',
    Everybody,
    `${folder}/q_businessList?type=member`,
    'getMemberCountList',
    { 客户类型: '2', 省份: '33', 城市: '3301', 最少: '1', 最高: '100' },
    {
      member_label: '2',
      province_id: '33',
      city_id: '3301',
      district_id: '',
      min_order_count: '1',
      max_order_count: '',
      min_order_money: '',
      max_order_money: '100',
    },
  ],
  [
    'salesmen',
    Everybody,
    `${folder}/q_businessList?type=salesman`,
    'salesmanList',
    {
      一级区域: '1',
      二级区域: '11',
      三级区域: '111',
      最低销售额: '89',
      最高销售额: '100',
      最少订单: '1',
      最多订单: '9',
    },
    {
      first_id: '1',
      second_id: '11',
      region_id: '111',
      min_order_money: '89',
      max_order_money: '100',
      min_order_count: '1',
      max_order_count: '9',
    },
  ],
  [
    'customers of the pool',
    Pool,
    '/highseasPage/highseasMain/highseasMain?type=all',
    'getPublicMemberList',
    { 客户类型: '2', 省份: '33', 城市: '3301', 区县: '330106' },
    { member_label: '2', ...place, appointment_status: '' },
  ],
])('the %s are filtered by all that is entered', async (_, view, address, path, entries, fields) => {
  const screen = openScreen(view, address, {
    [path]: { total: 0, data: [], list: [] },
    memberLabel: [
      { label_id: 1, label_name: '诊所' },
      { label_id: 2, label_name: '连锁药店' },
    ],
    'address/lists': ({ pid = '0' }) => places[pid] ?? [],
    getSalesmanRegion: ({ pid, level }) => regions[pid ? `${pid} ${level}` : ''] ?? [],
  })
  await screen.tap('筛选')
  // The order of the entries matters: a city can only be chosen once its province has brought the
  // list of cities.
  for (const [name, value] of Object.entries(entries)) {
    const field = await screen.control(name)
    // The options arrive with a later reply. A select can't take a value it has no option for, so
    // wait until it is there.
    if (field instanceof HTMLSelectElement)
      await expect.poll(() => [...field.options].map((each) => each.value)).toContain(value)
    await screen.enter(name, value)
  }
  await screen.tap('确定')
  await expect.poll(() => screen.sentTo(path).at(-1)).toMatchObject(fields)
  expect(await screen.control('筛选')).toMatchObject({ ariaPressed: 'true' })
})

// The last value is the keyword expected after the reset: the salesman's own list drops it, the
// list of everybody keeps 济仁.
test.each([
  ['customers of a salesman', Team, 'businessList?level=3', 'myTeamList', '请输入客户名称', undefined],
  [
    'customers of everybody',
    Everybody,
    'q_businessList?type=member',
    'getMemberCountList',
    '请输入客户名称/账号',
    '济仁',
  ],
])(
  'a reset of the filter for the %s leaves the search as it should',
  async (_, view, address, path, field, keyword) => {
    const { enter, tap, sentTo } = openScreen(view, `${folder}/${address}`, {
      [path]: { total: 0, data: [] },
    })
    await enter(field, '济仁')
    // Waits for the search to be sent, so that the next request shows whether the filter keeps the
    // keyword.
    await expect.poll(() => sentTo(path).at(-1)?.keyword).toBe('济仁')
    await tap('筛选')
    await enter('业务员', '林')
    await tap('确定')
    await expect.poll(() => sentTo(path).at(-1)).toMatchObject({ keyword: '济仁', salesman_name: '林' })
    await tap('筛选')
    await tap('重置')
    await tap('确定')
    // The name may be sent empty or left out; both count as reset.
    await expect.poll(() => sentTo(path).at(-1)?.salesman_name || '').toBe('')
    expect(sentTo(path).at(-1)?.keyword).toBe(keyword)
  },
)
