/*
 * Covers the screens on which salesmen look up customers, orders, visits, rewards and totals. The
 * first tests follow a chosen period: from the control into the request, and on to the next screen
 * by its query or by `listScreenTime`. The table at the end gives each list two rows, and compares
 * the whole text, so that facts that are missing show their fallback.
 */
import type { Component } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { openScreen } from '@tests/openScreen'
import { listScreenTime } from '@/features/goods/lists/handOver'
import { topScreen } from '@/platform/screens'
import Rewards from './awardList/awardList.vue'
import Everybody from './businessList/q_businessList.vue'
import Visits from './customerVisits/customerVisits.vue'
import Activity from './mydata/mydata.vue'
import Online from './mydataList/mydataList.vue'
import Orders from './orderDetails/orderDetails.vue'
import Totals from './statistics/statistics.vue'

/**
 * Pins today, because the default months and the date pickers start from it. Call it inside a
 * running test, as `onTestFinished` needs one, and before the screen opens.
 */
function inMarch() {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
}

// The last column holds the fields that the request and the next address must carry. For the
// salesman’s own customers it is empty.
test.each([
  ['a salesman’s own customers', '', {}],
  ['another salesman’s customers', '?salesman_id=4', { salesman_id: '4' }],
])('the figures of %s in a period lead to the customers of the same period', async (_, query, salesman) => {
  const answers = { myData: { order_num: 23, two_customer_visit_num: 8 } }
  const screen = openScreen(Activity, `/subcontractingPages/mydata/mydata${query}`, answers)
  await screen.shows('客户下单量 23 客户访问量 8')
  // Only some figures lead on.
  expect(screen.page.querySelectorAll('.data-tile__more')).toHaveLength(4)
  // The stub looks up its answer at each request, so this change takes effect with the next
  // period. Zeros also show that a figure of nothing is printed and not left out.
  answers.myData = { order_num: 0, two_customer_visit_num: 0 }
  await screen.enter('时间', '3')
  await screen.shows('客户下单量 0 客户访问量 0')
  expect(screen.sentTo('myData').at(-1)).toMatchObject({ ...salesman, timeType: '3' })
  await screen.tap('客户访问量 0')
  // `toEqual` allows no further field, so a `salesman_id` that slipped into the query of one’s own
  // customers would fail here.
  expect(topScreen.value.query).toEqual({ ...salesman, timeType: '3', type: '2' })
})

test.each([
  ['orders', Orders, 'orderDetails', 'customerOrderNum'],
  ['visits', Visits, 'customerVisits', 'customerVisitNum'],
])(
  'the %s of customers are those of this month, until the user asks for others',
  async (_, view, name, path) => {
    inMarch()
    const customers = { [path]: { data: [{ username: 'jiren', nickname: '济仁诊所' }] } }
    const screen = openScreen(view, `/subcontractingPages/${name}/${name}`, customers)
    await screen.shows('济仁诊所')
    // `ariaPressed` is the string 'true' or 'false', not a boolean.
    const isNarrowed = async () => (await screen.control('筛选')).ariaPressed
    expect(await isNarrowed()).toBe('true')
    await screen.tap('筛选')
    await screen.shows('开始时间 2026年03月 结束时间 2026年03月')
    await screen.tap('近半年')
    await screen.tap('确定')
    await screen.tap('筛选')
    await screen.tap('重置')
    // Not every drawer closes with "重置".
    if (name === 'customerVisits') await screen.tap('确定')
    const month = { startTime: '2026-03', endTime: '2026-03' }
    const anyMonth = { startTime: '', endTime: '', timeType: '1' }
    // The array must match in length too, so there are exactly three requests: the first load, the
    // choice of half a year and the reset. The choice changes just `timeType`, from 1 to 3, and
    // the months stay; the reset empties the months and brings `timeType` back to 1.
    await expect
      .poll(() => screen.sentTo(path))
      .toMatchObject([{ ...month, timeType: '1' }, { ...month, timeType: '3' }, anyMonth])
    expect(await isNarrowed()).toBe('false')
  },
)

test('a total of zero is shown, and leads to the orders of the same days', async () => {
  inMarch()
  const row = { salesman_id: 15, salesman_name: '林晓', total_money: '0.00' }
  // The total is the number 0, which a plain check for truth would take for a missing one.
  const totals = { getSalesmanCommissionCount: { total_commission: 0, data: [row] } }
  const address = '/subcontractingPages/statistics/statistics?type=commission'
  const { shows, tap, sentTo, page } = openScreen(Totals, address, totals)
  await shows('提成总计：￥0日期')
  await tap('选择开始时间')
  // Only the year is changed in the picker. Month and day stay those of today, so the start is the
  // same day one year earlier.
  await tap('2025')
  await tap('确定')
  // One day alone is no span.
  expect(sentTo('Count')).toHaveLength(1)
  await tap('选择结束时间')
  // Confirming without a choice takes today as the end, which completes the span and sends the
  // second request.
  await tap('确定')
  const days = { start_time: '2025-03-05', end_time: '2026-03-05' }
  await expect.poll(() => sentTo('Count')).toMatchObject([{ start_time: '', end_time: '' }, days])
  await shows('林晓')
  page.querySelector<HTMLElement>('.staff-totals__row')?.click()
  // The days go to the next screen through this shared store, as start and then end, while the
  // query carries just the name and a sign that there is a period.
  expect(listScreenTime.get()).toEqual(Object.values(days))
  expect(topScreen.value.query).toEqual({ salesman_name: '林晓', needTime: 'true' })
})

const jiren = { username: 'jiren', nickname: '济仁诊所' }
const kangning = { username: 'kangning', nickname: '康宁大药房' }
/**
 * Has each fact that the lists of rewards and salesmen can show; the rows beside it lack some, to
 * bring out the fallbacks.
 */
const salesman = {
  salesman_id: 15,
  salesman_name: '林晓',
  salesman_account: 'linxiao',
  level: 3,
  level_name: '三级',
  parent_salesman_name: '赵明远',
  region_name: '杭州城西',
}

// The columns are the name of the case, the screen, its address below the common folder, the
// request that fills it, the rows, and the text that they must give. A fact that is missing may
// leave its label bare, as with the last order, or read 无 or 0, depending on the list.
test.each<[string, Component, string, string, object[], string]>([
  [
    'orders of customers',
    Orders,
    'orderDetails/orderDetails',
    'customerOrderNum',
    [
      { ...jiren, order_num: 7, order_money: '1080.50' },
      { ...kangning, order_num: 0, order_money: '0.00' },
    ],
    'jiren｜济仁诊所 下单量 7 总金额 ¥ 1080.50 kangning｜康宁大药房 下单量 0 总金额 ¥ 0.00',
  ],
  [
    'last orders',
    Visits,
    'customerVisits/customerVisits?type=1',
    'customerVisitNum',
    [{ ...jiren, last_order_time: '2026-03-01', login_time: '2026-03-05' }, kangning],
    'jiren 济仁诊所 最近下单时间：2026-03-01 kangning 康宁大药房 最近下单时间：',
  ],
  [
    'last visits',
    Visits,
    'customerVisits/customerVisits?type=2',
    'customerVisitNum',
    [{ ...jiren, last_order_time: '2026-03-01', login_time: '2026-03-05' }, kangning],
    'jiren 济仁诊所 最近访问时间：2026-03-05 kangning 康宁大药房 最近访问时间：',
  ],
  [
    'customers who are online',
    Online,
    'mydataList/mydataList',
    'onlineCustomerList',
    [jiren, kangning],
    '济仁诊所 账号：jiren 康宁大药房 账号：kangning',
  ],
  [
    'rewards',
    Rewards,
    'awardList/awardList',
    'rewardList',
    [
      { id: 1, name: '3月订单', task_type_name: '月度订单', task_time: '2026-03', money: '100.00' },
      { id: 2, name: '2月销售', created_at: '2026-01-28 09:00:00', money: '89.50' },
    ],
    '3月订单 任务类型：月度订单 任务期限：2026-03 下发时间： +￥100.00 奖励金额 2月销售 任务类型：任务期限：下发时间：2026-01-28 09:00:00 +￥89.50',
  ],
  [
    'rewards by salesman',
    Totals,
    'statistics/statistics?type=reward',
    'getSalesmanRewardCount',
    [
      { ...salesman, total_money: '1080.50' },
      { salesman_id: 16, salesman_name: '周宁', total_money: '0.00' },
    ],
    '林晓 业务员账号：linxiao 级别：三级 上级业务员：赵明远 所属区域：杭州城西 奖励：1080.50 周宁 业务员账号：无 级别：无 上级业务员：无 所属区域：无 奖励：0.00',
  ],
  [
    'salesmen',
    Everybody,
    'businessList/q_businessList?type=salesman',
    'salesmanList',
    [
      { ...salesman, salesman_mobile: '13800000015', member_count: 13, total_order_count: 456 },
      { salesman_account: 'heshuting', salesman_name: '何淑婷', level: 1, next_salesman_count: 2 },
    ],
    '林晓 13800000015 ￥0.00 总销售额 账号：linxiao 级别：三级 区域：杭州城西 上级：赵明远 客户数：13 总订单数：456 何淑婷 暂无手机号 ￥0.00 总销售额 账号：heshuting 级别：区域：下级业务员：2 客户数：0 总订单数：0',
  ],
])('each row in a list of %s shows its own facts', async (_, view, address, path, data, text) => {
  // The list of online customers comes as a bare array; the others come with a total beside the
  // rows.
  const rows = path === 'onlineCustomerList' ? data : { total: data.length, data }
  const { shows } = openScreen(view, `/subcontractingPages/${address}`, { [path]: rows })
  await shows(text)
})
