import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import { accountOf } from './account.ts'
import type { Distributor } from './distributors.ts'

/** Commission that a distributor has asked for. Amounts are in cents, times in seconds. */
export interface Withdrawal {
  id: number
  distributor: Distributor
  amount: number
  fee: number
  status: 'applied' | 'paid' | 'refused'
  create_time: number
  /** 0 until the operator has decided. */
  audit_time: number
}

const now = () => Math.floor(Date.now() / 1000)

/** Whether commission is paid out today. */
export function isOpen({ distribution }: ShopState) {
  const { fenxiao_start, fenxiao_end } = distribution.settings
  const day = new Date().getDate()
  return day >= fenxiao_start && day <= fenxiao_end
}

/** Refuses an amount that a distributor can't ask for. */
export function checkAmount(shop: ShopState, distributor: Distributor, amount: number) {
  if (!(amount > 0)) throw new Refusal('请输入提现金额')
  if (amount > accountOf(shop, distributor).available) throw new Refusal('提现金额超出可提现金额')
  if (amount < shop.distribution.settings.withdraw * 100) throw new Refusal('提现金额小于最低提现金额')
}

/** An application takes the money out of the account at once. If the operator refuses, the money returns. */
export function withdraw(shop: ShopState, distributor: Distributor, amount: number, create_time = now()) {
  const { withdrawals, settings } = shop.distribution
  const withdrawal: Withdrawal = {
    distributor,
    amount,
    create_time,
    id: withdrawals.length + 1,
    fee: Math.round((amount * settings.withdraw_rate) / 100),
    status: 'applied',
    audit_time: 0,
  }
  withdrawals.push(withdrawal)
  return withdrawal
}

/** Pays commission into the distributor's balance, or refuses to. */
export function decideOn(shop: ShopState, withdrawal: Withdrawal, isPassed: boolean, audit_time = now()) {
  const { distributor, amount, fee, id } = withdrawal
  Object.assign(withdrawal, { status: isPassed ? 'paid' : 'refused', audit_time })
  if (!isPassed) return
  shop.wallets.book(distributor.member, {
    account: 'balance_money',
    from_type: 'fenxiao',
    type_tag: id,
    amount: amount - fee,
    create_time: audit_time,
  })
}
