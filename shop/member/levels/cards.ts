import type { CustomerCard as CardRecord } from '../../../src/features/member/levels/contract.ts'
import { formatCents, toCents } from '../../../src/services/money.ts'
import type { Member } from '../../account/members.ts'
import { grant, type Reward } from '../../account/reward/grant.ts'
import type { ShopState } from '../../state.ts'

/** How many days a card is valid. */
const days = { week: 7, month: 30, quarter: 90, year: 365 }

type Period = keyof typeof days

/** A card with which goods cost less for a while. */
interface CustomerCard {
  level_id: number
  level_name: string
  remark: string
  /** The part of the price that is left to pay. */
  rate: number
  shipsFree?: boolean
  prices: Partial<Record<Period, number>>
  /** The gifts that come with the card. */
  gifts: Reward
  bg_color: string
}

/** The card that is offered with goods and orders. */
export const customerCard = {
  level_id: 102,
  level_name: '铂金采购卡',
  remark: '有效期内采购药品享 9.5 折，全场包邮。与其他优惠同时满足时，按最低价结算。',
  rate: 0.95,
  shipsFree: true,
  prices: { month: toCents(19.9), quarter: toCents(49), year: toCents(168) },
  gifts: { point: 200, coupons: '1,5' },
  bg_color: '#6aa8f7',
} satisfies CustomerCard

export const cardsOnSale: CustomerCard[] = [
  {
    level_id: 101,
    level_name: '白银采购卡',
    remark: '',
    rate: 0.98,
    prices: { week: toCents(3.9), month: toCents(9.9) },
    gifts: { point: 50 },
    bg_color: '#c3cddb',
  },
  customerCard,
  {
    level_id: 103,
    level_name: '黑金采购卡',
    remark: '有效期内采购药品享 9.2 折，全场包邮。适合月采购额 3000 元以上的客户。',
    rate: 0.92,
    shipsFree: true,
    prices: { week: toCents(19), month: toCents(59), quarter: toCents(159), year: toCents(588) },
    gifts: { point: 800, balance: '20.00', coupons: '1,2,9' },
    bg_color: '#e2ae45',
  },
]

export type CardUnit = keyof typeof customerCard.prices

export const cardUnits = Object.keys(customerCard.prices) as CardUnit[]

export const cardRecord = (card: CustomerCard): CardRecord => ({
  level_id: card.level_id,
  level_name: card.level_name,
  growth: 0,
  remark: card.remark,
  is_free_shipping: card.shipsFree ? 1 : 0,
  consume_discount: Math.round(card.rate * 100),
  point_feedback: '0',
  send_point: card.gifts.point ?? 0,
  send_balance: card.gifts.balance ?? '0.00',
  send_coupon: card.gifts.coupons ?? '',
  charge_rule: Object.fromEntries(
    Object.entries(card.prices).map(([period, price]) => [period, formatCents(price)]),
  ),
  // A card that brings money counts as a recharge.
  charge_type: card.gifts.balance ? 1 : 0,
  bg_color: card.bg_color,
})

export const periodOf = (name = '') => (Object.keys(days) as Period[]).find((period) => period === name)

/** The cards that customers hold, and until when. */
export function createCards() {
  const held = new Map<number, { card: CustomerCard; end: Date }>()

  function heldBy({ member_id }: Member) {
    const holding = held.get(member_id)
    return holding && holding.end > new Date() ? holding : undefined
  }

  return {
    heldBy,
    /** Buying the same card again extends it. A different card replaces it. */
    extend(member: Member, card: CustomerCard, period: Period) {
      const holding = heldBy(member)
      const end = new Date(holding?.card === card ? holding.end : Date.now())
      end.setDate(end.getDate() + days[period])
      held.set(member.member_id, { card, end })
    },
  }
}

/** Gives a customer a card that has been paid for, and its gifts. */
export function openCard(shop: ShopState, member: Member, card: CustomerCard, period: Period) {
  shop.cards.extend(member, card, period)
  grant(shop, member, card.gifts, { from_type: 'membercard', type_tag: card.level_id })
}
