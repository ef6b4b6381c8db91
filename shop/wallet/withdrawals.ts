/*
 * Keeps the withdrawals in memory and moves their money through the ledger of `wallets`. `apply`
 * books the amount out of `balance_money`, after which `pay` or `refuse` settles the withdrawal.
 * Both change the stored object in place, so later reads through `of` see the new status.
 */
import type { TransferFields } from '../../src/features/wallet/payout/contract.ts'
import type { Member } from '../account/members.ts'
import type { Wallets } from './wallets.ts'

/** Amounts are in cents, times in seconds. */
export interface Withdrawal {
  id: number
  member_id: number
  withdraw_no: string
  amount: number
  /**
   * Part of `amount`, not added on top of it.
   */
  fee: number
  to: TransferFields
  status: 'applied' | 'paid' | 'refused'
  refuse_reason: string
  apply_time: number
  /** 0 while it isn't paid. */
  payment_time: number
}

export const withdrawSettings = {
  is_use: 1,
  /** In yuan. */
  min: 10,
  /** The fee in percent. */
  rate: 0.5,
}

const now = () => Math.floor(Date.now() / 1000)

/** Withdrawals from the balance. An application takes the money at once, and a refusal returns it. */
export function createWithdrawals(wallets: Wallets) {
  const withdrawals: Withdrawal[] = []

  // Application and refusal share this source and tag, so both ledger entries lead back to the
  // same withdrawal.
  const record = (id: number) => ({ account: 'balance_money', from_type: 'withdraw', type_tag: id }) as const

  return {
    /** The newest first. */
    of: (member_id: number) => withdrawals.filter((one) => one.member_id === member_id).reverse(),
    apply(member: Member, amount: number, to: TransferFields, apply_time = now()): Withdrawal {
      const id = withdrawals.length + 1
      // The fee is rounded to whole cents: 0.5 percent of 1234 cents is 6.17, so 6.
      const withdrawal: Withdrawal = {
        id,
        amount,
        to,
        apply_time,
        payment_time: 0,
        member_id: member.member_id,
        withdraw_no: `TX${apply_time}${String(id).padStart(4, '0')}`,
        fee: Math.round((amount * withdrawSettings.rate) / 100),
        status: 'applied',
        refuse_reason: '',
      }
      withdrawals.push(withdrawal)
      wallets.book(member, { ...record(id), amount: -amount, create_time: apply_time })
      return withdrawal
    },
    // Books nothing, because the money already left the wallet with the application.
    pay(withdrawal: Withdrawal, payment_time = now()) {
      Object.assign(withdrawal, { status: 'paid', payment_time })
    },
    // Returns the full amount, fee included. It must run once per withdrawal, as each call books
    // the money again.
    refuse(member: Member, withdrawal: Withdrawal, refuse_reason: string, create_time = now()) {
      Object.assign(withdrawal, { status: 'refused', refuse_reason })
      wallets.book(member, { ...record(withdrawal.id), amount: withdrawal.amount, create_time })
    },
  }
}
