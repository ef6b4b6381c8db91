/*
 * Runs sample messages through the functions that sort refusals by their wording, since the shop
 * has no codes for these reasons. A change to a pattern in `assumed.ts` that shifts a message to
 * another kind shows up here.
 */
import { expect, test } from 'vitest'
import { asksForNewCode } from '@/features/account/useSmsCode'
import { isMissing } from '@/features/promotions/presale/orderRules'
import { isTemporary, mayMeanPaid, refusesNumber, saysPaid } from './platform/payment'
import { busyAsLost } from './services/request'

/**
 * The keys are the names in the expected lists, which have to follow this order because `toEqual`
 * compares positions.
 */
const kinds = { saysPaid, mayMeanPaid, refusesNumber, isTemporary }

test.each([
  ['该订单已支付', ['saysPaid', 'mayMeanPaid']],
  ['订单已支付或已关闭', ['mayMeanPaid']],
  ['请勿重复支付', ['mayMeanPaid']],
  ['商户订单号重复', ['mayMeanPaid', 'refusesNumber']],
  ['订单已关闭', ['mayMeanPaid', 'refusesNumber']],
  ['订单已过期', ['mayMeanPaid', 'refusesNumber']],
  ['交易买家不匹配', ['refusesNumber']],
  ['支付方式冲突', ['refusesNumber']],
  ['支付处理中', ['isTemporary']],
  ['Failed to fetch', ['isTemporary']],
  ['余额不足', []],
])('“%s” from a payment provider means %j', (words, expected) => {
  expect(Object.entries(kinds).flatMap(([name, means]) => (means(words) ? [name] : []))).toEqual(expected)
})

test.each([
  ['请先获取动态码', true, false],
  ['动态码已失效，请重新获取', true, false],
  ['动态码错误', false, false],
  ['订单不存在', false, true],
  ['订单已支付', false, false],
])('a user who reads “%s” needs a new code: %s, and the order is gone: %s', (message, needsCode, isGone) => {
  const refusal = { code: -1, message }
  expect([asksForNewCode(refusal), isMissing(refusal)]).toEqual([needsCode, isGone])
})

// "连接超时" names the connection and counts as busy, while "支付超时" has none of the subjects that the
// pattern wants before "超时".
test.each([
  ['请稍候再试', true],
  ['请稍后重试', true],
  ['操作过于频繁', true],
  ['活动太火爆了', true],
  ['网络开小差了', true],
  ['服务器升级中', true],
  ['连接超时', true],
  ['支付超时', false],
  ['库存不足', false],
])('a shop that answers “%s” is busy: %s', (message, isBusy) => {
  // `lost` starts as false, so a true can only come from `busyAsLost`.
  expect(busyAsLost({ code: -1, message, answered: true, lost: false }).lost).toBe(isBusy)
})
