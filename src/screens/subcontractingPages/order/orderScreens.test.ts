/*
 * Checks that the list, the sums and the numbers on the tabs of the order screens answer to one
 * filter. The first test takes both screens through opening, filtering and changing tabs,
 * exchanging the answers between steps, and compares all the fields sent at the end. The second
 * opens the salesman's screen with different queries and checks which filter fields remain.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { openScreen } from '@tests/openScreen'
import AgencyOrders from './q_order.vue'
import SalesmanOrders from './order.vue'

const noFilter = { order_no: '', create_time: '', end_time: '' }

// Both screens do the same but name things differently: what one sends as salesman and
// customername, the other sends as salesman_name and keyword.
test.each([
  [
    'a salesman',
    SalesmanOrders,
    'order',
    'SalesmanOrder/page',
    'getsalesmanOrderCount',
    { salesman: '林', customername: '济仁' },
  ],
  [
    'the national agent',
    AgencyOrders,
    'q_order',
    'getNationalAgencyPage',
    'getOrderCount',
    { salesman_name: '林', keyword: '济仁' },
  ],
])('the sums and numbers of orders follow the filter of %s', async (_, view, name, path, counted, names) => {
  // transfer=today fills in the present day, so the date is fixed; timers stay real for polling.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  const answers: Record<string, object> = {
    [path]: { total_count: 2, sum_money: '1080.5', data: [{ order_no: 'DD001' }] },
    [counted]: [98, 3, 0, 1],
  }
  const address = `/subcontractingPages/order/${name}?transfer=today`
  const { shows, tap, enter, sentTo, text } = openScreen(view, address, answers)
  // '1080.5' is written with two decimals, and the zero for 已结算 is left out.
  await shows('销售额：￥1080.50 有效订单数：2 全部 98 待结算 3 已结算')
  // Exchanged before the filter is applied, so the new numbers can only come from the requests
  // that 确定 causes.
  answers[path] = { total_count: 0, sum_money: 0, data: [] }
  answers[counted] = [6, 1, 2, 3]
  await tap('筛选')
  await shows('下单开始时间 2026-03-05 下单截止时间 2026-03-05')
  // Also clears the two days set by transfer=today, which is why the later requests have empty
  // dates.
  await tap('重置')
  await enter('请输入订单号', 'DD002')
  await enter('请输入业务员姓名', '林')
  await enter('请输入客户名称/电话', '济仁')
  await tap('确定')
  await shows('销售额：￥ 有效订单数：0 全部 6 待结算 1 已结算 2 已退款 3')
  await shows('暂无订单')
  await tap('待结算 1')
  await shows('暂无待结算订单')
  const today = { create_time: '2026-03-05', end_time: '2026-03-05', order_no: '' }
  const found = { ...noFilter, ...names, order_no: 'DD002' }
  // One request each for opening, 确定 and the tap on 待结算, which keeps the filter and changes only
  // the status.
  expect(sentTo(path)).toMatchObject([
    { ...today, status: '0' },
    { ...found, status: '0' },
    { ...found, status: '1' },
  ])
  // Two requests against three for the list: changing the tab doesn't ask for the numbers again.
  expect(sentTo(counted)).toMatchObject([{ create_time: '2026-03-05' }, { ...names, create_time: '' }])
  answers[path] = { code: -1, message: '订单正在统计' }
  await tap('已结算 2')
  await shows('订单正在统计')
  // Sums from the last successful load must not stay beside the message of a refusal.
  expect(text()).not.toContain('有效订单数：0')
})

// A name given in the query is sent as a filter but gets no input, and type=2 is sent as status
// '2'.
test.each([
  ['', ['业务员', '客户名称/电话', '订单编号'], { status: '0', salesman: '', customername: '' }],
  [
    '?salesman=林晓&type=2',
    ['客户名称/电话', '订单编号'],
    { status: '2', salesman: '林晓', customername: '' },
  ],
  ['?customername=济仁诊所', ['业务员', '订单编号'], { status: '0', salesman: '', customername: '济仁诊所' }],
])('sales orders opened with “%s” can be filtered by what isn’t given', async (query, names, fields) => {
  const answers = { 'SalesmanOrder/page': { data: [{ order_no: 'DD001' }] } }
  const address = `/subcontractingPages/order/order${query}`
  const { page, shows, tap, sentTo } = openScreen(SalesmanOrders, address, answers)
  await shows('DD001')
  await tap('筛选')
  expect([...page.querySelectorAll('input')].map(({ ariaLabel }) => ariaLabel)).toEqual(names)
  expect(sentTo('SalesmanOrder/page')).toMatchObject([fields])
  expect(sentTo('getsalesmanOrderCount')).toMatchObject([fields])
})
