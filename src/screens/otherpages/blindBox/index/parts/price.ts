import type { BlindBoxInfo } from '@/features/games/blindBox/contract'
import { shareOf } from '@/features/payment/balance'
import { formatCents, toCents } from '@/services/money'

export const hasNewPrice = ({ new_price }: BlindBoxInfo) => toCents(new_price) > 0

/** What a box costs this customer, in cents. */
export const priceOf = (info: BlindBoxInfo) =>
  toCents(info.is_new === 0 && hasNewPrice(info) ? info.new_price : info.price) || 0

/** How much of the price the customer's balance could pay; undefined if it can't be used. */
export const deductionOf = (info: BlindBoxInfo) =>
  info.member_info && info.is_balance === 1
    ? shareOf(priceOf(info), toCents(info.member_info.balance_total)).deduction
    : undefined

export const dueFor = (info: BlindBoxInfo, usesBalance: boolean) =>
  formatCents(priceOf(info) - (usesBalance ? (deductionOf(info) ?? 0) : 0))
