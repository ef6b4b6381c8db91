/*
 * Answers what distributors ask about their commission: the terms of withdrawal, a new withdrawal,
 * past withdrawals and the ledger of their account. distributorIn turns the member of a call into
 * a distributor, and the routes about an account start from it. Amounts stay in cents until they
 * are formatted for the answer.
 */
import * as contract from '../../src/features/distribution/accountContract.ts'
import { formatCents, toCents } from '../../src/services/money.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { bookingsOf, type Booking } from './account.ts'
import { checkAmount, isOpen, withdraw, type Withdrawal } from './withdrawals.ts'

/** Who is logged in, as a distributor; refuses everyone else. */
export function distributorIn({ shop, member }: Call<object>) {
  const distributor = shop.distribution.of(member())
  if (!distributor) throw new Refusal(`您还不是${shop.fenxiaoWords.fenxiao_name}`)
  return distributor
}

const statuses: Record<Withdrawal['status'], number> = { applied: 1, paid: 2, refused: -1 }

const typeNames: Record<Booking['type'], string> = {
  order: '订单佣金',
  refund: '退货扣回',
  withdraw: '佣金提现',
  return: '提现退回',
}

export const accountRoutes = [
  on(contract.commissionWithdrawConfig, ({ shop }) => {
    if (!isOpen(shop)) throw new Refusal('当前不在提现时间内')
    return ok({ withdraw: String(shop.distribution.settings.withdraw) })
  }),
  on(contract.withdrawCommission, (call) => {
    const { shop, fields } = call
    const distributor = distributorIn(call)
    // Tested here as well as in the config route, since a withdrawal can be sent without asking
    // for the config first.
    if (!isOpen(shop)) throw new Refusal('当前不在提现时间内')
    const amount = toCents(fields.money)
    // The check throws, so it has to come before `withdraw` changes the account.
    checkAmount(shop, distributor, amount)
    withdraw(shop, distributor, amount)
    return ok()
  }),

  on(contract.commissionWithdrawals, (call) => {
    const distributor = distributorIn(call)
    // 0 stands for all statuses; a missing or unreadable field becomes NaN and then 0.
    const status = Number(call.fields.status) || 0
    // `filter` makes a new array, so `reverse` leaves the shop's own list in its order. For 10,000
    // cents with a fee of 500, real_money is 9,500 once paid and 0 before; a refused withdrawal
    // shows no fee.
    const withdrawals = call.shop.distribution.withdrawals
      .filter((each) => each.distributor === distributor && (!status || statuses[each.status] === status))
      .reverse()
      .map(({ amount, fee, create_time, ...each }) => ({
        status: statuses[each.status],
        create_time,
        money: formatCents(amount),
        real_money: formatCents(each.status === 'paid' ? amount - fee : 0),
        withdraw_rate_money: formatCents(each.status === 'refused' ? 0 : fee),
      }))
    return ok(pageOf(withdrawals, call.fields))
  }),

  on(contract.commissionLedger, (call) => {
    const bookings = bookingsOf(call.shop, distributorIn(call))
    // Ids count up from the oldest booking: of 12, the newest comes first and gets 12. They are
    // set before paging, so they don't start again on each page.
    const { list, ...counts } = pageOf(
      bookings.map((booking, index) => ({ ...booking, id: bookings.length - index })),
      call.fields,
    )
    return ok({
      ...counts,
      list: list.map(({ id, type, source, create_time, amount }) => ({
        id,
        type,
        create_time,
        type_name: typeNames[type],
        account_no: source,
        money: formatCents(amount),
      })),
    })
  }),
]
