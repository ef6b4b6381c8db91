/*
 * Answers the business centre's two summaries, one for any member of staff and one for the
 * national agent. Both check the caller's role first and share one helper for the order figures,
 * so the same person sees the same sums in each.
 */
import { nationalAgencyInfo, salesmanInfo } from '../../src/features/staff/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import { dateText } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { ok, on, type Call } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { agent, staffMember } from './access.ts'
import { earningsOf } from './earnings.ts'
import { payoutTotals } from './payouts.ts'
import { daysBetween, isIn, moneyOf, monthsBetween, orderTime, salesOf } from './sales.ts'
import { salesmanIdOf } from './staff.ts'

/** The business centre sends 2024年03月 for 2024-03. */
const monthIn = (text = '') => text.replace('年', '-').replace('月', '')

/**
 * Today's and this month's figures ignore the dates that were asked for; only the total follows
 * startTime and endTime.
 */
function figuresOf(
  shop: ShopState,
  staff: Member,
  { startTime, endTime }: Call<{ startTime: string; endTime: string }>['fields'],
) {
  // Fetched once and then filtered for each span, so the three sets of figures rest on the same
  // list of sales.
  const sales = salesOf(shop, staff)
  const today = dateText(new Date())
  const within = (span: Parameters<typeof isIn>[0]) => {
    const counts = isIn(span)
    return sales.filter((order) => counts(orderTime(order)))
  }
  const ofToday = within(daysBetween(today, today))
  // The months are rewritten first, as monthsBetween is elsewhere given the form 2024-03, the
  // first seven characters of today's date.
  const total = within(monthsBetween(monthIn(startTime), monthIn(endTime)))
  return {
    today_order_money: formatCents(moneyOf(ofToday)),
    today_order_count: ofToday.length,
    month_order_count: within(monthsBetween(today.slice(0, 7))).length,
    total_order_money: formatCents(moneyOf(total)),
    total_order_count: total.length,
    member_count: shop.staff.visibleTo(staff).customers.length,
  }
}

export const centreRoutes = [
  on(salesmanInfo, (call) => {
    const { shop, fields } = call
    const staff = staffMember(call)
    const { level, region } = shop.staff.positionOf(staff)
    const { commission, reward } = earningsOf(shop, staff)
    // These amounts are in cents, like commission and reward, and are divided by 100 below: 12345
    // is sent as the number 123.45. The order sums go through formatCents instead.
    const { can, applied, paid } = payoutTotals(shop, staff)
    return ok({
      salesman_id: salesmanIdOf(staff),
      salesman_name: staff.role === 'agent' ? staff.username : staff.nickname,
      headimg: staff.headimg,
      parent_salesman_name: shop.staff.superiorOf(staff)?.nickname,
      region_name: region?.name,
      level,
      account_type: staff.role === 'agent' ? 1 : 0,
      total_commission: commission / 100,
      account_withdraw: paid / 100,
      account_withdraw_apply: applied / 100,
      account_reward: reward / 100,
      can_withdraw: can / 100,
      ...figuresOf(shop, staff, fields),
    })
  }),

  on(nationalAgencyInfo, (call) => {
    // Refuses everyone but the agent before anything is counted.
    const staff = agent(call)
    const { salesmen } = call.shop.staff.visibleTo(staff)
    return ok({ salesman_count: salesmen.length, ...figuresOf(call.shop, staff, call.fields) })
  }),
]
