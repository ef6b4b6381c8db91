import { expect, onTestFinished, test } from 'vitest'
import { staffState } from '@/features/staff/staffState'
import { openScreen } from '../../../../tests/support/openScreen'
import Business from './business.vue'

const address = '/subcontractingPages/business/business'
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

test.each([
  [3, `${figures}13人客户数量常用工具13我的客户${tools}缺货登记公海客户`],
  [2, `${figures}常用工具13我的团队${tools}公海客户`],
])('a salesman of level %i reads the figures and finds the tools of that level', async (level, text) => {
  onTestFinished(() => void (staffState.withdrawalName = ''))
  const screen = openScreen(Business, address, {
    'Salesman/info': { account_type: 0, salesman_id: 15, salesman_name: '林晓', level, ...money, ...sales },
    'Withdrawal/info': { config: { salesman_words: '提成' } },
  })
  await screen.shows('林晓 累计提成 1234.50 可提现（元） 61.20')
  await screen.shows('700.00累计提现80.05提现中9.00奖励金额')
  expect(screen.text()).toContain(text)
})
