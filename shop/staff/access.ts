import type { Member } from '../account/members.ts'
import type { Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

/** Who is logged in; refuses everyone but the national agent. */
export function agent({ member }: Call): Member {
  if (member().role !== 'agent') throw new Refusal('您没有查看权限')
  return member()
}

/** Who is logged in; refuses customers. */
export function staffMember({ member }: Call): Member {
  if (member().role === 'customer') throw new Refusal('您不是业务员')
  return member()
}

/** Whose work is asked for: the staff member's own, or that of the salesman `salesman_id` in his team. */
export function salesmanFor(call: Call<{ salesman_id?: number | string }>): Member {
  const staff = staffMember(call)
  const { salesman_id } = call.fields
  if (!salesman_id || Number(salesman_id) === staff.member_id) return staff
  const { salesmen } = call.shop.staff.visibleTo(staff)
  const salesman = salesmen.find(({ member_id }) => member_id === Number(salesman_id))
  if (!salesman) throw new Refusal('您没有查看权限')
  return salesman
}
