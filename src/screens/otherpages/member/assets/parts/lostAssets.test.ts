/*
 * Reads a sample reply by the contract before listing its rows, so that parsing and listing are
 * checked together. Joining the rows into one text also fixes their order.
 */
import { expect, test } from 'vitest'
import { accountAssets } from '@/features/account/cancellationContract'
import { readAs } from '@/platform/json'
import { lostAssets } from './lostAssets'

const member = { balance: '82.80', balance_money: '8799.77', point: 197, growth: 90, coupon_num: 3 }
const fenxiao_info = { account: '322.35', account_withdraw_apply: '194.94' }
const own = '销退金额 ￥82.80, 可提现余额 ￥8799.77, 积分 197, 成长值 90, 优惠券 3'

// `fenxiao_info` is the same for every case, so `is_fenxiao` alone decides whether commissions are
// listed. The last case shows that 0 points are kept, while absent values are left out.
test.each([
  ['a customer', { ...member, is_fenxiao: 0 }, own],
  ['a distributor', { ...member, is_fenxiao: 1 }, `${own}, 可提现佣金 ￥322.35, 提现中佣金 ￥194.94`],
  ['a customer with few records', { point: 0 }, '积分 0'],
])('%s sees all that is lost with the account', (_, member_info, texts) => {
  const assets = readAs({ member_info, fenxiao_info }, accountAssets.data)
  const rows = assets ? lostAssets(assets) : []
  expect(rows.map(({ name, value }) => `${name} ${value}`).join(', ')).toBe(texts)
})
