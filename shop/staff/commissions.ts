import { commissionRates, promotionTypeOf } from '../goods/commissionRates.ts'
import type { Order, OrderLine } from '../orders/order.ts'
import { keptOf } from '../orders/refund/refund.ts'
import type { Position } from './positions.ts'

type Level = Position['level']

/** What the salesman of a level earns on a line, in cents. */
export const commissionOf = (line: OrderLine, level: Level) =>
  Math.round(keptOf(line) * commissionRates[promotionTypeOf(line.offer)][level])

/** What the salesman of a level earns on a whole order, in cents. */
export const orderCommission = ({ lines }: Order, level: Level) =>
  lines.reduce((sum, line) => sum + commissionOf(line, level), 0)
