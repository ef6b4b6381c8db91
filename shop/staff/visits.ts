import type { Member } from '../account/members.ts'
import type { ShopState } from '../state.ts'

/** A customer's stay in the app, in seconds. */
interface Visit {
  from: number
  to: number
}

/** A longer pause ends a visit. */
const pause = 30 * 60
/** How long after the last request a customer counts as online. */
const presence = 2 * 3600

const now = () => Math.floor(Date.now() / 1000)

/** When customers were in the app. */
export function createVisits() {
  const visits = new Map<number, Visit[]>()
  const of = ({ member_id }: Member): readonly Visit[] => visits.get(member_id) ?? []
  return {
    /** The oldest first. */
    of,
    seen(member: Member, time = now()) {
      const latest = of(member).at(-1)
      if (latest && time - latest.to < pause) latest.to = Math.max(latest.to, time)
      else visits.set(member.member_id, [...of(member), { from: time, to: time }])
    },
    isOnline: (member: Member) => now() - (of(member).at(-1)?.to ?? 0) < presence,
  }
}

/** Customers who are in the app at the shop's start. */
const online = [101, 104, 107, 109, 114]

/** Customers were in the app when they registered, when they ordered, and two days before each order. */
export function createVisitHistory({ members, orders, visits }: ShopState) {
  for (const member of members.filter(({ role }) => role === 'customer')) {
    const times = orders.of(member.member_id).flatMap(({ events: [first] }) => {
      const time = first?.time ?? 0
      return [time - 2 * 86_400, time]
    })
    const past = [member.reg_time, ...times].sort((one, other) => one - other)
    for (const time of past) visits.seen(member, time)
    if (online.includes(member.member_id)) visits.seen(member)
  }
}
