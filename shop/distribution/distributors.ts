import type { Member } from '../account/members.ts'
import { seedApplications, seedDistributors, seedInvitations } from './seed.ts'
import type { Withdrawal } from './withdrawals.ts'

/** A member who brings customers to the shop and earns commission on their orders. Times are in seconds. */
export interface Distributor {
  fenxiao_id: number
  member: Member
  fenxiao_name: string
  since: number
  /** The levels that were reached, and when. The highest is last. */
  ranks: { level_id: number; since: number }[]
}

/** A member's application to become a distributor. */
export interface Application {
  member: Member
  fenxiao_name: string
  mobile: string
  introduction: string
  age: string
  marriage_status: string
  certificate: string
  status: 'waiting' | 'refused' | 'accepted'
}

/** The operator's settings for the programme. */
const settings = {
  /** How many distributors above a buyer earn commission on an order. */
  level: 3,
  /** The operator decides on applications. */
  is_examine: true,
  /**
   * What an applicant must have bought. 2: `consume_count` times, 3: for `consume_money` yuan, 4: one of the `goods`,
   * 0: nothing.
   */
  fenxiao_condition: 4,
  consume_count: 3,
  consume_money: 500,
  /** The goods of condition 4, by name. */
  goods: ['板蓝根颗粒', '六味地黄丸', '健胃消食片', '维生素E软胶囊'],
  is_agreement: true,
  /** The days of a month on which commission is paid out. */
  fenxiao_start: 1,
  fenxiao_end: 31,
  /** The smallest withdrawal in yuan, and its fee in percent. */
  withdraw: 10,
  withdraw_rate: 1,
}

const now = () => Math.floor(Date.now() / 1000)

export function createDistribution(members: readonly Member[]) {
  const memberOf = (id?: number) => members.find(({ member_id }) => member_id === id)
  for (const [inviter, invited] of seedInvitations) {
    for (const member of invited.map(memberOf)) if (member) member.source_member = inviter
  }
  const distributors: Distributor[] = []
  const of = (member: Member) => distributors.find((distributor) => distributor.member === member)

  function add(member: Member, fenxiao_name: string, since = now()): Distributor {
    const ranks = [{ level_id: 1, since }]
    const distributor = { fenxiao_id: 501 + distributors.length, member, fenxiao_name, since, ranks }
    distributors.push(distributor)
    return distributor
  }

  for (const { member_id, name, age, ranks } of seedDistributors) {
    const member = memberOf(member_id)
    if (!member) continue
    const timeOf = (days: number) => now() - days * 86_400
    const distributor = add(member, name ?? member.nickname, timeOf(age))
    distributor.ranks.push(...ranks.map((days, index) => ({ level_id: index + 2, since: timeOf(days) })))
  }

  const chosen = { ...settings }

  /** Follows the inviters above a member up to the first one who was a distributor at that time. */
  function superiorOf(member: Member, time = now()): Distributor | undefined {
    let inviter = memberOf(member.source_member)
    while (inviter) {
      const distributor = of(inviter)
      if (distributor && distributor.since <= time) return distributor
      inviter = memberOf(inviter.source_member)
    }
    return undefined
  }

  return {
    settings: chosen,
    distributors,
    applications: seedApplications.flatMap(({ member_id, ...application }): Application[] => {
      const member = memberOf(member_id)
      return member ? [{ ...application, member }] : []
    }),
    withdrawals: [] as Withdrawal[],
    of,
    add,
    superiorOf,
    /** Who earns commission on what a customer orders at a time: the nearest distributor above, and those further up. */
    earnersOf(buyer: Member, time: number): Distributor[] {
      const earners: Distributor[] = []
      let above = superiorOf(buyer, time)
      while (above && earners.length < chosen.level) {
        earners.push(above)
        above = superiorOf(above.member, time)
      }
      return earners
    },
  }
}
