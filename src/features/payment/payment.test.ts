/*
 * Checks that `acceptedPayTypes` drops unknown names and keeps the order of its own list, whatever
 * order the shop's names have.
 */
import { expect, test } from 'vitest'
import { acceptedPayTypes } from './payTypes'

test.each([
  ['alipay,wechatpay', ['wechatpay', 'alipay']],
  ['wechatpaytwo,,', ['wechatpaytwo']],
  ['bitcoin', []],
  ['', []],
  [undefined, ['wechatpay', 'wechatpaytwo', 'tonglianpay', 'alipay']],
])('where the shop accepts %j, customers can choose %j', (names, types) => {
  expect(acceptedPayTypes(names).map(({ type }) => type)).toEqual(types)
})
