import { mainSku, type Sku } from '../catalogue/catalogue.ts'
import { pricesOf, type Package } from '../catalogue/offers/bundlings.ts'
import { tieInOf } from '../catalogue/offers/tieIns.ts'
import { charges, sumOf, type Charge } from '../goods/pricing.ts'
import { checkGoods } from '../goods/purchase.ts'
import type { Stocked } from '../goods/stock.ts'
import { termsOf, type Viewer } from '../goods/viewer.ts'
import type { Item, Means } from '../orders/bill.ts'
import type { LineOffer, Order, OrderPromotion } from '../orders/order.ts'
import type { Result } from './kind.ts'
import type { Purchase } from './purchase.ts'

/** A line of goods that a customer is ordering. */
export interface BasketLine extends Item {
  sku: Sku
  charges: Charge[]
  offer?: LineOffer
  source?: Stocked
}

/** What a customer is ordering. Every kind of checkout reads this from its requests. */
export interface Basket {
  lines: BasketLine[]
  packages?: { pack: Package; num: number }[]
  /** What is removed from the cart when the order is created. */
  cart_ids?: number[]
  /** The promotion that all of it comes from. */
  promotion?: OrderPromotion
  shipsFree?: boolean
  deposit?: Means['deposit']
  /** Called when the order is paid. */
  paid?: (order: Order) => void
  /** Creates something other than an order, such as the booking of a presale. */
  create?: (purchase: Purchase) => Result
}

/** Goods at prices that the caller knows. */
export function lineAt(parts: Charge[], sku: Sku, rest: Partial<BasketLine> = {}): BasketLine {
  const num = parts.reduce((sum, part) => sum + part.num, 0)
  return { sku, goods: sku.goods, num, amount: sumOf(parts), charges: parts, ...rest }
}

/** Goods that a promotion sells at a price of its own and out of its own stock. */
export const promotedLine = (sku: Sku, price: number, num: number, rest: Partial<BasketLine> = {}) =>
  lineAt([{ price, num }], sku, { isFixed: true, takesCoupons: true, ...rest })

/** Goods at this customer's prices in the catalogue. The sizes of a goods item share the limit of its special price. */
export function usualLines(wanted: readonly { sku: Sku; num: number }[], viewer: Viewer): BasketLine[] {
  return wanted.map(({ sku, num }, index) => {
    const before = wanted.slice(0, index).filter((other) => other.sku.goods === sku.goods)
    const beside = before.reduce((sum, other) => sum + other.num, 0)
    const terms = termsOf(sku, viewer, beside)
    return lineAt(charges(terms, num), sku, { offer: terms.steps ? 'wholesale' : terms.special?.kind })
  })
}

/** The goods of a package cost less than by themselves, and nothing more is taken off. */
export function packageLines({ pack, num }: { pack: Package; num: number }, viewer: Viewer) {
  const { prices } = pricesOf(pack)
  return pack.parts.map((part, index) => {
    const sku = mainSku(part.goods)
    checkGoods(sku, viewer)
    const parts = [{ price: prices[index] ?? sku.price, num: part.num * num }]
    return lineAt(parts, sku, { offer: 'bundling', isFixed: true })
  })
}

/** The goods that are only sold together with the main goods in these lines. */
export function tiedLines(lines: BasketLine[], viewer: Viewer) {
  const mains = new Set(lines.map(({ goods }) => goods))
  return [...mains].flatMap((main) => {
    const tieIn = tieInOf(main)
    const num = lines.filter(({ goods }) => goods === main).reduce((sum, line) => sum + line.num, 0)
    const times = tieIn ? Math.floor(num / tieIn.count) : 0
    if (!times || !tieIn) return []
    const others = tieIn.others.map(({ goods, count }) => ({ sku: mainSku(goods), num: times * count }))
    return usualLines(others, viewer)
  })
}
