import type { WithdrawalInfo } from '@/features/staff/withdrawalContract'
import { toCents } from '@/services/money'

/** Why an amount can't be withdrawn; absent when it can. The limits themselves are allowed. */
export function limitFault(amount: string, info: WithdrawalInfo): string | undefined {
  const { withdrawal_money, config } = info
  const entered = toCents(amount) || 0
  const least = toCents(config.min)
  const most = toCents(withdrawal_money)
  if (most < least) return `可提现金额低于最小提现金额¥${config.min}`
  if (entered < least) return `输入金额小于最小可提现金额¥${config.min}`
  if (entered > most) return `输入金额已超出可提现金额¥${withdrawal_money}`
  return undefined
}
