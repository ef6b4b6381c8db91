/*
 * Checks the order and completeness of the withdrawal types on offer, with plain objects and
 * without a screen or a request.
 */
import { expect, test } from 'vitest'
import { noBankAccount } from '@/features/wallet/payout/contract'
import { typeChoices } from './startingAccount'

const types = { bank: '银行卡', alipay: '支付宝', wechatpay: '微信' }

test('the shop’s last type comes first; an account keeps a type that is no longer offered', () => {
  const names = (account = noBankAccount, offered: Partial<typeof types> = types) =>
    typeChoices(offered, account).map(({ name }) => name)
  expect(names()).toEqual(['微信', '支付宝', '银行卡'])
  const alipay = { ...noBankAccount, withdraw_type: 'alipay', withdraw_type_name: '支付宝' }
  expect(names(alipay)).toEqual(['微信', '支付宝', '银行卡'])
  // Alipay isn't offered here, so it is appended after the reversed list instead of taking its
  // usual place.
  expect(names(alipay, { bank: '银行卡' })).toEqual(['银行卡', '支付宝'])
})
