import { expect, test } from 'vitest'
import { isTemporary, mayMeanPaid, refusesNumber, saysPaid } from './platform/payment'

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
