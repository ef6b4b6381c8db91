/*
 * Opens the home screen of a salesman and checks its figures, its tools and its totals for chosen
 * months. The first test compares the text for two levels; the second swaps the answer of
 * `Salesman/info` between choices, to see what stays on screen when a request is refused and what
 * the next good answer brings back.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { staffState } from '@/features/staff/staffState'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Business from './business.vue'

const address = '/subcontractingPages/business/business'
/**
 * These sums are numbers, and the screen has to give them two decimals: 1234.5 becomes 1234.50 and
 * 700 becomes 700.00.
 */
const money = {
  total_commission: 1234.5,
  can_withdraw: 61.2,
  account_withdraw: 700,
  account_withdraw_apply: 80.05,
  account_reward: 9,
}
const sales = {
  today_order_money: '12.30',
  today_order_count: 2,
  month_order_count: 31,
  total_order_money: '1080.50',
  total_order_count: 456,
  member_count: 13,
}
const figures =
  '12.30今日销售额（元）2单今日订单31单当月订单选择开始时间–选择结束时间1080.50总销售额（元）456单总订单量'
const tools = '我的任务我的数据我的提现销售订单品种查询'

// Level 3 has a count of customers, 我的客户 and 缺货登记; level 2 has 我的团队 instead. The texts are joined
// without gaps, so an extra tool between two others fails as well.
test.each([
  [3, `${figures}13人客户数量常用工具13我的客户${tools}缺货登记公海客户`],
  [2, `${figures}常用工具13我的团队${tools}公海客户`],
])('a salesman of level %i reads the figures and finds the tools of that level', async (level, text) => {
  // `staffState` outlives the screen, so its wording is emptied for the tests that follow.
  onTestFinished(() => void (staffState.withdrawalName = ''))
  const screen = openScreen(Business, address, {
    'Salesman/info': { account_type: 0, salesman_id: 15, salesman_name: '林晓', level, ...money, ...sales },
    'Withdrawal/info': { config: { salesman_words: '提成' } },
  })
  await screen.shows('林晓 累计提成 1234.50 可提现（元） 61.20')
  await screen.shows('700.00累计提现80.05提现中9.00奖励金额')
  expect(screen.text()).toContain(text)
  await screen.tap('我的邀请码')
  expect(topScreen.value).toMatchObject({
    path: '/subcontractingPages/qrcodeInvitation/qrcodeInvitation',
    query: { ifSalesman: 'true' },
  })
})

test('totals only show for the chosen months, and those of today stay whatever becomes of them', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  const info = { account_type: 0, salesman_id: 15, level: 3, ...sales }
  const answers: Record<string, object> = { 'Salesman/info': info }
  const { shows, tap, sentTo } = openScreen(Business, address, answers)
  await shows('1080.50 总销售额（元） 456单 总订单量')
  // A picker is found by the text that it shows at the moment, which is why the last choice looks
  // for 2025年03月. The month stays that of the faked date.
  const choose = async (shown: string, year: string) => {
    await tap(shown)
    await tap(year)
    await tap('确定')
  }
  await choose('选择开始时间', '2025')
  await shows('选择结束时间 1080.50 总销售额（元） 456单')
  // The refusal comes with the first full span. Today’s figures must stay, while the totals turn
  // to dashes, because the old ones belong to another period.
  answers['Salesman/info'] = { code: -1, message: '正在统计' }
  await choose('选择结束时间', '2026')
  await shows('12.30 今日销售额（元） 2单 今日订单')
  await shows('-- 总销售额（元） --单 总订单量')
  await expect.poll(() => notice.title).toBe('正在统计')
  answers['Salesman/info'] = { ...info, total_order_money: '89.00', total_order_count: 3 }
  await choose('2025年03月', '2024')
  await shows('89.00 总销售额（元） 3单 总订单量')
  expect(sentTo('Salesman/info').at(-1)).toMatchObject({ startTime: '2024年03月', endTime: '2026年03月' })
  // One month alone is no span.
  const isSpan = ({ startTime, endTime }: Record<string, string>) => Boolean(startTime) === Boolean(endTime)
  // Both ends or neither are fine; a request with one alone would be listed here.
  expect(sentTo('Salesman/info').filter((fields) => !isSpan(fields))).toEqual([])
})
