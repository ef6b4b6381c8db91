import type { Member } from '../account/members.ts'
import type { Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import { levelOf } from './levels.ts'

/**
 * The team of a member. Level 0: customers whom the member has brought to the shop or serves. Level 1: the distributors
 * among those brought. Level 2: the distributors whom these have brought.
 */
export function teamOf(shop: ShopState, member: Member, level = 0): Member[] {
  const { members, distribution } = shop
  const brought = members.filter((other) => distribution.superiorOf(other)?.member === member)
  if (!level) return members.filter((other) => brought.includes(other) || isServedBy(other, member))
  const distributors = brought.filter(distribution.of)
  return level === 1 ? distributors : distributors.flatMap((other) => teamOf(shop, other, level - 1))
}

const isServedBy = ({ role, parent_id, source_member }: Member, { member_id }: Member) =>
  role === 'customer' && (parent_id === member_id || source_member === member_id)

/** Everybody below a member, at any distance. */
export const wholeTeamOf = (shop: ShopState, member: Member): Member[] =>
  shop.members
    .filter((other) => shop.distribution.superiorOf(other)?.member === member)
    .flatMap((other) => [other, ...wholeTeamOf(shop, other)])

/** The member `member_id` of the caller's own team. Refuses everyone else. */
export function memberInTeam({ shop, member, fields }: Call<{ member_id: number | string }>): Member {
  const found = wholeTeamOf(shop, member()).find(({ member_id }) => member_id === Number(fields.member_id))
  if (!found) throw new Refusal('您没有查看权限')
  return found
}

export function teamMemberRecord({ addresses, distribution }: ShopState, member: Member) {
  const { member_id, nickname, reg_time } = member
  const distributor = distribution.of(member)
  return {
    member_id,
    nickname,
    reg_time,
    full_address: addresses.defaultOf(member_id, 1)?.full_address ?? member.full_address,
    ...(distributor && {
      is_fenxiao: true,
      fenxiao_name: distributor.fenxiao_name,
      level_name: levelOf(distributor).level_name,
      audit_time: distributor.since,
    }),
  }
}
