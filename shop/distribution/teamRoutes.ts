import { fenxiaoSales, fenxiaoSubTeam, fenxiaoTeam } from '../../src/features/distribution/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import type { OrderLine } from '../orders/order.ts'
import { keptOf } from '../orders/refund/refund.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { daysBetween, isIn, isSold, orderTime, type Span } from '../staff/sales.ts'
import type { ShopState } from '../state.ts'
import { memberInTeam, teamMemberRecord, teamOf, wholeTeamOf } from './team.ts'

/** What was sold to a member and to everybody below that member. */
function salesRecord(shop: ShopState, member: Member, span: Span) {
  const isInTime = isIn(span)
  const buyers = [member, ...wholeTeamOf(shop, member)]
  const lines = shop.orders.all
    .filter((order) => buyers.includes(order.buyer) && isSold(order) && isInTime(orderTime(order)))
    .flatMap((order) => order.lines)
  const moneyOf = (some: OrderLine[]) => some.reduce((sum, line) => sum + keptOf(line), 0)
  const controlled = moneyOf(lines.filter(({ sku }) => shop.zones.isControlled(sku.goods)))
  return {
    PY: formatCents(moneyOf(lines) - controlled),
    KX: formatCents(controlled),
    ALL: formatCents(moneyOf(lines)),
  }
}

/** A page of a member's team. */
function teamPage(
  { shop, fields }: Call<{ level: number; page: number; page_size: number }>,
  member: Member,
  more?: (each: Member) => object,
) {
  const { list, ...counts } = pageOf(teamOf(shop, member, Number(fields.level) || 0), fields)
  return { ...counts, list: list.map((each) => ({ ...teamMemberRecord(shop, each), ...more?.(each) })) }
}

export const teamRoutes = [
  on(fenxiaoTeam, (call) => ok(teamPage(call, call.member()))),
  on(fenxiaoSubTeam, (call) => ok(teamPage(call, memberInTeam(call)))),
  on(fenxiaoSales, (call) => {
    const { member_id = '', start_date, end_date } = call.fields
    const member = member_id ? memberInTeam({ ...call, fields: { member_id } }) : call.member()
    const span = daysBetween(start_date, end_date)
    return ok(teamPage(call, member, (each) => salesRecord(call.shop, each, span)))
  }),
]
