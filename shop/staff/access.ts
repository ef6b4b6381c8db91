import type { Member } from '../account/members.ts'
import type { Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { salesmanIdOf } from './staff.ts'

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

/** The member of staff who is logged in, or the salesman with this `id` in that member's team. */
export function salesmanInTeam(
  call: Call,
  id?: number | string,
  idOf = ({ member_id }: Member) => member_id,
): Member {
  const staff = staffMember(call)
  if (!id || Number(id) === idOf(staff)) return staff
  const { salesmen } = call.shop.staff.visibleTo(staff)
  const salesman = salesmen.find((other) => idOf(other) === Number(id))
  if (!salesman) throw new Refusal('您没有查看权限')
  return salesman
}

/** The member of staff whose work `salesman_id` asks for. */
export const salesmanFor = (call: Call<{ salesman_id?: number | string }>) =>
  salesmanInTeam(call, call.fields.salesman_id, salesmanIdOf)
