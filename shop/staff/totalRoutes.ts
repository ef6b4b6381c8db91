/*
 * Answers two staff requests, one for commissions and one for rewards, with the money of each
 * salesman and a grand total. Both routes go through `totalsFor`, which takes the salesmen visible
 * to the caller, narrows them by keyword, sorts them by money and cuts out a page. A route passes
 * in only the function that works out one salesman's sum for the span. Sums stay in cents until
 * the answer is built.
 */
import { commissionTotals, rewardTotals } from '../../src/features/staff/totalContract.ts'
import { formatCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { ok, on, type Call } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { agent } from './access.ts'
import { levelNames } from './positions.ts'
import { daysBetween, earnedWith, isIn, salesOf, staffPageOf, type Span } from './sales.ts'
import { salesmanIdOf } from './staff.ts'
import { rewardsOf } from './tasks.ts'

type TotalCall = Call<{
  keyword: string
  start_time: string
  end_time: string
  page: number
  page_size: number
}>

/** What each salesman has earned in the requested days, the highest sum first. */
function totalsFor(call: TotalCall, earned: (shop: ShopState, salesman: Member, span: Span) => number) {
  const { shop, fields } = call
  const word = fields.keyword?.trim() ?? ''
  const span = daysBetween(fields.start_time, fields.end_time)
  const totals = shop.staff
    .visibleTo(agent(call))
    .salesmen.filter(({ nickname, mobile }) => nickname.includes(word) || mobile.includes(word))
    .map((salesman) => ({ salesman, money: earned(shop, salesman, span) }))
    .sort((one, other) => other.money - one.money)
  const page = staffPageOf(totals, fields, ({ salesman, money }) => {
    const { level, region } = shop.staff.positionOf(salesman)
    return {
      salesman_id: salesmanIdOf(salesman),
      salesman_name: salesman.nickname,
      salesman_account: salesman.username,
      level_name: levelNames[level],
      parent_salesman_name: shop.staff.superiorOf(salesman)?.nickname,
      region_name: region?.name,
      total_money: formatCents(money),
    }
  })
  // Adds up every matching salesman, not just those on the page, so the total doesn't change from
  // page to page.
  return { data: page.data, total: formatCents(totals.reduce((sum, { money }) => sum + money, 0)) }
}

export const totalRoutes = [
  on(commissionTotals, (call) => {
    const { data, total } = totalsFor(call, (shop, salesman, span) =>
      earnedWith(shop, salesman, salesOf(shop, salesman, span)),
    )
    return ok({ data, total_commission: total })
  }),
  on(rewardTotals, (call) => {
    const { data, total } = totalsFor(call, (shop, salesman, span) => {
      const counts = isIn(span)
      // A reward's time is the `to` of its task's month. A reward therefore counts in the span
      // that contains this moment, even if the span leaves out the rest of the month.
      const rewards = rewardsOf(shop, salesman).filter(({ time }) => counts(time))
      return rewards.reduce((sum, { task }) => sum + task.reward, 0)
    })
    return ok({ data, total_reward: total })
  }),
]
