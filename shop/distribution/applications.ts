/*
 * Takes members from their application to being a distributor. `apply` stores an application as
 * waiting and, without `is_examine`, accepts it at once; otherwise `decide` settles it later. Both
 * accept through the same function, which sets the status and adds the distributor. Members may
 * apply again after a refusal, so the list can hold several applications of one member, and the
 * latest one counts.
 */
import type { Member } from '../account/members.ts'
import { goodsNamed } from '../catalogue/catalogue.ts'
import { Refusal } from '../refusal.ts'
import { isSold, moneyOf } from '../staff/sales.ts'
import type { ShopState } from '../state.ts'
import type { Application } from './distributors.ts'
import { decideOn } from './withdrawals.ts'

export const applicationOf = ({ distribution }: ShopState, member: Member) =>
  distribution.applications.findLast((application) => application.member === member)

/** Whether a member has bought what the operator requires of distributors. */
function isFit(shop: ShopState, { member_id }: Member) {
  // Conditions 2, 3 and 4 ask for a number of orders, an amount spent, or one of the named goods.
  // Any other value asks for nothing.
  const { fenxiao_condition, consume_count, consume_money, goods } = shop.distribution.settings
  const bought = shop.orders.of(member_id).filter(isSold)
  if (fenxiao_condition === 2) return bought.length >= consume_count
  // The setting is in yuan and the orders are in cents: 500 requires 50,000.
  if (fenxiao_condition === 3) return moneyOf(bought) >= consume_money * 100
  const named = goods.map(goodsNamed)
  return (
    fenxiao_condition !== 4 || bought.some(({ lines }) => lines.some(({ sku }) => named.includes(sku.goods)))
  )
}

function accept({ distribution }: ShopState, application: Application) {
  application.status = 'accepted'
  distribution.add(application.member, application.fenxiao_name)
}

/** With `is_examine`, the operator decides on applications. Without it, the shop accepts all that meet the conditions. */
export function apply(shop: ShopState, fields: Omit<Application, 'status'>) {
  // `of` is called without its object below, so it must not rely on `this`.
  const { applications, settings, of } = shop.distribution
  const { member } = fields
  if (member.role !== 'customer') throw new Refusal('员工账号无需申请')
  if (of(member)) throw new Refusal('您的申请已通过')
  if (applicationOf(shop, member)?.status === 'waiting') throw new Refusal('您的申请正在审核中')
  if (!settings.is_examine && !isFit(shop, member)) throw new Refusal('您还未达到申请条件')
  const application: Application = { ...fields, status: 'waiting' }
  applications.push(application)
  // Changes the object that is already in the list, so the stored application becomes accepted
  // too.
  if (!settings.is_examine) accept(shop, application)
}

/**
 * Plays the operator in development, as in `/_shop/distribution?username=baihe`: accepts a member's application, or
 * pays the commission that the member has asked for. `to=refused` refuses.
 */
export function decide(shop: ShopState, query: URLSearchParams) {
  // An unknown username leaves this undefined, which matches no application and no withdrawal, so
  // the answer is null.
  const member = shop.members.find(({ username }) => username === query.get('username'))
  const isPassed = query.get('to') !== 'refused'
  const application = member && applicationOf(shop, member)
  // A waiting application goes before a withdrawal, and each call settles just one of them.
  if (application?.status === 'waiting') {
    if (isPassed) accept(shop, application)
    else application.status = 'refused'
    return { application: application.status }
  }
  const withdrawal = shop.distribution.withdrawals.find(
    ({ distributor, status }) => distributor.member === member && status === 'applied',
  )
  if (!withdrawal) return null
  decideOn(shop, withdrawal, isPassed)
  return { withdrawal: withdrawal.status }
}
