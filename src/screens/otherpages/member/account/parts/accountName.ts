import type { BankAccount } from '@/features/wallet/payout/contract'

export const kinds: Partial<Record<string, string>> = { bank: '银行', alipay: '支付宝', wechatpay: '微信' }

/** Distinguishes an account from the owner's others: several can be at the same bank. */
export function accountName({
  withdraw_type,
  branch_bank_name,
  bank_account,
}: Pick<BankAccount, 'withdraw_type' | 'branch_bank_name' | 'bank_account'>) {
  const lastDigits = bank_account.replace(/\s/g, '').slice(-4)
  if (withdraw_type === 'bank') return branch_bank_name + (lastDigits && `（尾号${lastDigits}）`)
  return withdraw_type === 'alipay' ? `支付宝 ${bank_account}` : (kinds[withdraw_type] ?? '')
}
