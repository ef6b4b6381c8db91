import type { EarningKind } from '../../src/features/staff/withdrawalContract.ts'
import type { TransferFields } from '../../src/features/wallet/payout/contract.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import type { Order } from '../orders/order.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import { earnedWith, monthsBetween, orderTime, salesOf } from './sales.ts'
import { salesmanIdOf } from './staff.ts'
import { rewardsOf } from './tasks.ts'

/** A payout that a salesman has asked for: the statement of a month, or without a month any amount of one kind. */
export interface Payout {
  salesman_id: number
  kind: EarningKind
  /** As in 2026-03. */
  month: string
  /** In cents. */
  amount: number
  /** How much of it comes from the statements of which months. */
  taken: { month: string; amount: number }[]
  to: TransferFields
  status: 'applied' | 'paid' | 'refused'
  /** In seconds. `audit_time` is 0 until the shop has decided. */
  created_at: number
  audit_time: number
}

/** What a salesman has earned in a month. */
export interface Statement {
  id: string
  kind: EarningKind
  month: string
  /** In cents. */
  amount: number
  /** What hasn't been asked for yet, in cents. */
  left: number
  status: 'counting' | 'open' | 'applied' | 'paid'
}

/** The settings of payouts, in yuan and percent. */
export const payoutSettings = { min: 10, max: 20_000, rate: 1 }

const sumOf = (amounts: readonly { amount: number }[]) => amounts.reduce((sum, { amount }) => sum + amount, 0)

export const payoutsOf = (shop: ShopState, salesman: Member) =>
  shop.payouts.filter(({ salesman_id }) => salesman_id === salesmanIdOf(salesman))

const takenFrom = ({ taken }: Payout, month: string) => sumOf(taken.filter((part) => part.month === month))

/** All that a salesman has earned, by month, the newest first. */
export function statementsOf(shop: ShopState, salesman: Member): Statement[] {
  const sales = salesOf(shop, salesman)
  const rewards = rewardsOf(shop, salesman)
  const payouts = payoutsOf(shop, salesman).filter(({ status }) => status !== 'refused')
  const monthOf = (order: Order) => timeStampTurnTime(orderTime(order)).slice(0, 7)

  function statement(kind: EarningKind, month: string, earned: number, isFinal = true): Statement {
    const asked = payouts.filter((payout) => payout.kind === kind && takenFrom(payout, month))
    const taken = asked.reduce((sum, payout) => sum + takenFrom(payout, month), 0)
    const left = Math.max(earned - taken, 0)
    const isPaid = asked.every(({ status }) => status === 'paid')
    return {
      id: `${month}-${kind}`,
      kind,
      month,
      // What was already taken stays in the amount, even if an order is refunded later.
      amount: Math.max(earned, taken),
      left,
      status: left ? (isFinal ? 'open' : 'counting') : isPaid ? 'paid' : 'applied',
    }
  }

  const months = new Set([...sales.map(monthOf), ...rewards.map(({ task }) => task.month)])
  return [...months]
    .sort()
    .reverse()
    .flatMap((month) => {
      const sold = sales.filter((order) => monthOf(order) === month)
      const completed = sold.filter(({ status }) => status === 'completed')
      // Until all orders of the month are completed, its commission can still grow.
      const isFinal = monthsBetween(month).to <= Date.now() / 1000 && completed.length === sold.length
      const earned = rewards.filter(({ task }) => task.month === month)
      return [
        statement('order', month, earnedWith(shop, salesman, completed), isFinal),
        statement(
          'reward',
          month,
          earned.reduce((sum, { task }) => sum + task.reward, 0),
        ),
      ]
    })
    .filter(({ amount }) => amount > 0)
}

/** The statements of one kind from which a salesman can still withdraw money, the newest first. */
const openOf = (shop: ShopState, salesman: Member, kind: EarningKind) =>
  statementsOf(shop, salesman).filter((each) => each.kind === kind && each.status === 'open')

/** How much of one kind a salesman can still withdraw, in cents. */
export const withdrawable = (shop: ShopState, salesman: Member, kind: EarningKind) =>
  openOf(shop, salesman, kind).reduce((sum, { left }) => sum + left, 0)

/** Takes an amount from the statement of its month, or without a month from the oldest ones. */
function take(open: readonly Statement[], { month, amount }: Pick<Payout, 'month' | 'amount'>) {
  let rest = amount
  return open
    .filter((statement) => !month || statement.month === month)
    .reverse()
    .map((statement) => {
      const part = Math.min(rest, statement.left)
      rest -= part
      return { month: statement.month, amount: part }
    })
    .filter((part) => part.amount > 0)
}

/** What a salesman can withdraw, has applied for and has received, in cents. */
export function payoutTotals(shop: ShopState, salesman: Member) {
  const payouts = payoutsOf(shop, salesman)
  return {
    can: withdrawable(shop, salesman, 'order') + withdrawable(shop, salesman, 'reward'),
    applied: sumOf(payouts.filter(({ status }) => status === 'applied')),
    paid: sumOf(payouts.filter(({ status }) => status === 'paid')),
  }
}

/** Applies for all of these payouts or for none. */
export function applyFor(
  shop: ShopState,
  salesman: Member,
  asked: readonly Pick<Payout, 'kind' | 'month' | 'amount'>[],
  to: TransferFields,
) {
  const sum = sumOf(asked)
  const { min, max } = payoutSettings
  if (sum < min * 100) throw new Refusal(`提现金额不能低于${min}元`)
  if (sum > max * 100) throw new Refusal(`提现金额不能超过${max}元`)
  for (const kind of ['order', 'reward'] as const) {
    const ofKind = asked.filter((each) => each.kind === kind)
    if (sumOf(ofKind) > withdrawable(shop, salesman, kind)) throw new Refusal('提现金额超出可提现金额')
  }
  const created_at = Math.floor(Date.now() / 1000)
  shop.payouts.push(
    ...asked.map(({ kind, month, amount }): Payout => ({
      kind,
      month,
      amount,
      to,
      created_at,
      taken: take(openOf(shop, salesman, kind), { month, amount }),
      salesman_id: salesmanIdOf(salesman),
      status: 'applied',
      audit_time: 0,
    })),
  )
}

const day = 86_400

/** The payouts of salesmen before the shop's start. The latest statements are left open. */
export function createPayoutHistory(shop: ShopState) {
  for (const salesman of shop.members.filter(({ role }) => role === 'salesman')) {
    const { realname, mobile } = salesman
    const to: TransferFields = {
      realname,
      mobile,
      transfer_type: 'bank',
      bank_name: '示例银行示例市城西支行',
      account_number: `6200 0000 0000 00${salesman.member_id}`,
    }
    // Read before the loop, as each payout changes what is open.
    const open = { order: openOf(shop, salesman, 'order'), reward: openOf(shop, salesman, 'reward') }
    const asked = [...open.order.entries(), ...open.reward.entries()]
    for (const [back, { kind, month, amount }] of asked.sort(([, one], [, other]) =>
      one.id.localeCompare(other.id),
    )) {
      if (back === 0 || (back === 1 && kind === 'reward')) continue
      const created_at = monthsBetween(month).to + 5 * day + 10 * 3600
      const status = back === 1 ? 'refused' : back === 2 ? 'applied' : 'paid'
      shop.payouts.push({
        salesman_id: salesmanIdOf(salesman),
        kind,
        month,
        amount,
        to,
        created_at,
        status,
        taken: [{ month, amount }],
        audit_time: status === 'applied' ? 0 : created_at + day,
      })
    }
  }
}
