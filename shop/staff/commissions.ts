import type { LineOffer, Order, OrderLine } from '../orders/order.ts'
import type { Position } from './positions.ts'

type Level = Position['level']

/** The kind of a sale as the app knows it by number: ordinary, flash sale, discount or combination package. */
export type PromotionType = 0 | 1 | 2 | 3

/** The parts of the price that the salesmen of the three levels earn, by the kind of sale. */
export const commissionRates: Record<PromotionType, Record<Level, number>> = {
  0: { 1: 0.005, 2: 0.01, 3: 0.02 },
  1: { 1: 0.002, 2: 0.004, 3: 0.008 },
  2: { 1: 0.003, 2: 0.006, 3: 0.012 },
  3: { 1: 0.004, 2: 0.008, 3: 0.015 },
}

const typeOf: Partial<Record<LineOffer, PromotionType>> = { seckill: 1, discount: 2, bundling: 3 }

const promotionTypeOf = ({ offer }: OrderLine): PromotionType => (offer && typeOf[offer]) ?? 0

/** What has been paid for a line and not been given back, in cents. The freight, which comes back last, isn't part of it. */
export const keptOf = ({ paid, refunds = [] }: OrderLine) =>
  Math.max(
    refunds.reduce((left, { status, amount }) => left - (status === 'refunded' ? amount : 0), paid),
    0,
  )

/** What the salesman of a level earns with a line, in cents. */
export const commissionOf = (line: OrderLine, level: Level) =>
  Math.round(keptOf(line) * commissionRates[promotionTypeOf(line)][level])

/** The same for a whole order. */
export const orderCommission = ({ lines }: Order, level: Level) =>
  lines.reduce((sum, line) => sum + commissionOf(line, level), 0)
