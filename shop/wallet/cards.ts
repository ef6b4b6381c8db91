import { toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'

/** A card with which goods cost less for a while. */
export const customerCard = {
  level_name: '铂金采购卡',
  rate: 0.95,
  /** By the months that it counts. */
  charges: {
    month: { price: toCents(19.9), months: 1 },
    quarter: { price: toCents(49), months: 3 },
    year: { price: toCents(168), months: 12 },
  },
}

export type CardUnit = keyof typeof customerCard.charges

export const cardUnits = Object.keys(customerCard.charges) as CardUnit[]

/** Until when customers have a card. */
export function createCards() {
  const ends = new Map<number, Date>()
  const endOf = ({ member_id }: Member) => ends.get(member_id) ?? new Date(0)
  return {
    isHeldBy: (member: Member) => endOf(member) > new Date(),
    extend(member: Member, unit: CardUnit) {
      const end = new Date(Math.max(Date.now(), endOf(member).getTime()))
      end.setMonth(end.getMonth() + customerCard.charges[unit].months)
      ends.set(member.member_id, end)
    },
  }
}
