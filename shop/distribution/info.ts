import { formatCents } from '../../src/services/money.ts'
import { isSold, moneyOf } from '../staff/sales.ts'
import type { ShopState } from '../state.ts'
import { accountOf, bookingsOf } from './account.ts'
import { achievementsOf, orderCommission, ordersOf } from './commissions.ts'
import type { Distributor } from './distributors.ts'
import { levelAfter, levelOf, type Achievements } from './levels.ts'
import type { Withdrawal } from './withdrawals.ts'

const inMoney = new Set(['one_fenxiao_order_money', 'one_fenxiao_total_order', 'order_money'])

/** As the app gets them: counts as they are, money in yuan. */
const figures = (achievements: Partial<Achievements>) =>
  Object.fromEntries(
    Object.entries(achievements).map(([name, value]) => [
      name,
      inMoney.has(name) ? formatCents(value) : String(value),
    ]),
  )

const sumOf = (amounts: readonly { amount: number }[]) => amounts.reduce((sum, { amount }) => sum + amount, 0)

/** The record of a distributor, as the app gets it. */
export function infoOf(shop: ShopState, distributor: Distributor) {
  const { distribution } = shop
  const { fenxiao_id, fenxiao_name, member } = distributor
  const { member_id, nickname, headimg } = member
  const level = levelOf(distributor)
  const next = levelAfter(level)
  const orders = ordersOf(shop, distributor)
  const earned = bookingsOf(shop, distributor).filter(({ order }) => order)
  const today = new Date().setHours(0, 0, 0, 0) / 1000
  const account = accountOf(shop, distributor)
  const withdrawn = (status: Withdrawal['status']) =>
    formatCents(
      sumOf(
        distribution.withdrawals.filter((each) => each.distributor === distributor && each.status === status),
      ),
    )
  const { fenxiao_start, fenxiao_end } = distribution.settings
  return {
    fenxiao_id,
    fenxiao_name,
    member_id,
    nickname,
    headimg,
    level_id: level.level_id,
    level_name: level.level_name,
    parent_name: distribution.superiorOf(member)?.fenxiao_name,
    total_commission: formatCents(sumOf(earned)),
    account_withdraw: withdrawn('paid'),
    account_withdraw_apply: withdrawn('applied'),
    account: formatCents(account.available + account.inHand),
    avaliable_withdraw_money: formatCents(account.available),
    avaliable_withdraw_inhand_money: formatCents(account.inHand),
    today_commission: formatCents(sumOf(earned.filter(({ create_time }) => create_time >= today))),
    in_progress_money: formatCents(
      orders
        .filter(({ status }) => status !== 'completed')
        .reduce((sum, order) => sum + orderCommission(shop, order, distributor), 0),
    ),
    today_order_money: formatCents(moneyOf(orders.filter(isSold))),
    config: { fenxiao_start, fenxiao_end },
    ...figures(achievementsOf(shop, distributor)),
    condition: {
      last_level: next && {
        level_name: next.level_name,
        upgrade_type: next.needsAll ? 2 : 1,
        ...figures(next.targets),
      },
    },
  }
}
