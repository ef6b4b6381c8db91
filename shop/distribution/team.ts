import type { Member } from '../account/members.ts'
import type { ShopState } from '../state.ts'

/** The customers whom a member has brought to the shop or serves. */
export const teamOf = ({ members }: ShopState, { member_id }: Member) =>
  members.filter(
    ({ role, parent_id, source_member }) =>
      role === 'customer' && (parent_id === member_id || source_member === member_id),
  )

export const teamMemberRecord = ({ addresses }: ShopState, customer: Member) => ({
  member_id: customer.member_id,
  nickname: customer.nickname,
  full_address: addresses.defaultOf(customer.member_id, 1)?.full_address ?? customer.full_address,
  reg_time: customer.reg_time,
})
