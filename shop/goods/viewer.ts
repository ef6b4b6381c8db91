import type { Member } from '../account/members.ts'
import type { Goods, Sku } from '../catalogue/catalogue.ts'
import { covers, unitPriceWith } from '../catalogue/offers/couponTypes.ts'
import { specialOf } from '../catalogue/offers/specials.ts'
import { wholesaleOf } from '../catalogue/offers/wholesale.ts'
import { customerCard } from '../member/levels/cards.ts'
import { isGoodCustomer } from '../member/levels/levels.ts'
import type { Call } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { currentPrice, type QuantityRules, type Terms } from './pricing.ts'
import { saleControlFor } from './salesControl.ts'

/** Who looks at the goods, and when, in seconds. Prices and rights depend on that. */
export interface Viewer {
  shop: ShopState
  /** The member whose prices and rights apply. */
  member?: Member
  /** The salesman who looks at the goods, perhaps for the member. */
  salesman?: Member
  now: number
  /** True for the prices with a customer card, false for those without. If absent, the card that the member holds is used. */
  withCard?: boolean
}

/** A salesman sees the goods as the customer being served does. */
export const viewerOf = ({ shop, visitor }: Pick<Call, 'shop' | 'visitor'>): Viewer => ({
  shop,
  member: visitor && shop.staff.buyerFor(visitor),
  salesman: visitor?.role === 'salesman' ? visitor : undefined,
  now: Math.floor(Date.now() / 1000),
})

export const rightTo = (goods: Goods, { shop, member }: Viewer) =>
  saleControlFor(shop.qualifications, member, goods)

const purchasedBy = (goods: Goods, { shop, member }: Viewer) => shop.stock.purchased(goods, member?.member_id)

/**
 * The discount or flash sale of a goods item, and whether the customer has used up its limit. `beside` is how many
 * units of the goods' other sizes the same order has.
 */
export function specialFor(goods: Goods, viewer: Viewer, beside = 0) {
  const offer = specialOf(goods, viewer.now)
  if (!offer?.limit) return offer && { ...offer, isUsedUp: false }
  const left = offer.limit - purchasedBy(goods, viewer) - beside
  return left > 0 ? { ...offer, limit: left, isUsedUp: false } : { ...offer, isUsedUp: true }
}

/** Makers that give the shop's good customers a price of their own. */
const generousMakers = ['霁明药业', '杏岭药业']

function memberRate({ maker, lowestPrice }: Goods, { shop, member, withCard }: Viewer) {
  if (!member) return 1
  const card = withCard ? customerCard : withCard === undefined && shop.cards.heldBy(member)?.card
  return Math.min(
    isGoodCustomer(shop, member) && generousMakers.includes(maker) ? 0.97 : 1,
    card && !lowestPrice ? card.rate : 1,
  )
}

const partOf = (price: number, rate: number) => Math.round(price * rate)

export function termsOf({ goods, price }: Sku, viewer: Viewer, beside = 0): Terms {
  const steps = wholesaleOf(goods)
  if (steps) return { price, steps: steps.map((step) => ({ ...step, price: partOf(price, step.rate) })) }
  const offer = specialFor(goods, viewer, beside)
  const special = offer && !offer.isUsedUp ? { ...offer, price: partOf(price, offer.rate) } : undefined
  const memberPrice = partOf(price, memberRate(goods, viewer))
  return memberPrice < currentPrice({ price, special }) ? { price, memberPrice } : { price, special }
}

/** The price with the best of the customer's coupons, if one can be used for the goods. */
export function couponPrice({ goods }: Sku, { shop, member }: Viewer, price: number): number | undefined {
  const usable = shop.coupons.usableTypes(member?.member_id).filter((type) => covers(type, goods))
  return usable.length
    ? Math.min(...usable.map((type) => unitPriceWith(type, price, goods.pack ?? 1)))
    : undefined
}

export function quantityRules(sku: Sku, viewer: Viewer): QuantityRules {
  const { unit, pack = 1, perOrder = 0, perCustomer = 0 } = sku.goods
  const purchased = purchasedBy(sku.goods, viewer)
  return { unit, pack, perOrder, perCustomer, purchased, stock: viewer.shop.stock.of(sku) }
}
