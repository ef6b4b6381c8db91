import { commissionRates, type PromotionType } from '../goods/commissionRates.ts'
import type { LineOffer, Order, OrderLine } from '../orders/order.ts'
import { keptOf } from '../orders/refund/refund.ts'
import type { Position } from './positions.ts'

type Level = Position['level']

const typeOf: Partial<Record<LineOffer, PromotionType>> = { seckill: 1, discount: 2, bundling: 3 }

const promotionTypeOf = ({ offer }: OrderLine): PromotionType => (offer && typeOf[offer]) ?? 0

/** What the salesman of a level earns with a line, in cents. */
export const commissionOf = (line: OrderLine, level: Level) =>
  Math.round(keptOf(line) * commissionRates[promotionTypeOf(line)][level])

/** The same for a whole order. */
export const orderCommission = ({ lines }: Order, level: Level) =>
  lines.reduce((sum, line) => sum + commissionOf(line, level), 0)
