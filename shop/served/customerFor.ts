import type { Member } from '../account/members.ts'
import type { Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

/**
 * Whose records are requested: those of the member who asks, or of the customer `member_id`. Staff may see the
 * customers whom they or their team serve. Customers in the pool are open to all salesmen.
 */
export function customerFor(call: Call<{ member_id?: number | string }>): Member {
  const member = call.member()
  const { member_id } = call.fields
  if (!member_id || Number(member_id) === member.member_id) return member
  const { customers } = call.shop.staff.visibleTo(member)
  const inPool = member.role === 'salesman' ? call.shop.pool.customers : []
  const customer = [...customers, ...inPool].find((other) => other.member_id === Number(member_id))
  if (!customer) throw new Refusal('您没有查看权限')
  return customer
}
