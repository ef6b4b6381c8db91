import type { OrderCreateData, OrderEndpoints, OrderPaymentData, PaymentGoods } from './contract'

/** What one kind of order has of its own. */
export interface CheckoutKind {
  /** Says what is to be ordered. */
  seed: { get: () => object | undefined }
  endpoints: OrderEndpoints
  /** What the customer is told when there is nothing to order. */
  missing: string
  /** The shop may ask questions of its own. */
  hasForm: boolean
  /** The choices in what only this kind offers: what the customer has chosen if it is offered, or else the first. */
  defaults?: (order: OrderPaymentData, chosen: Partial<OrderCreateData>) => Partial<OrderCreateData>
  /** What the customer adds without the shop's calculation. */
  added?: {
    /** Its price in cents. */
    money: (order: OrderPaymentData) => number
    /** The fields that tell the shop. */
    fields: (order: OrderPaymentData) => object
    /** Adds what was added to the former lines, as far as it is still offered, and nothing else. */
    keep: (order: OrderPaymentData, former: readonly PaymentGoods[]) => void
  }
}
