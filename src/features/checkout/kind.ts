import type { PaySource } from '@/features/payment/paySource'
import type { Route } from '@/services/routeTable'
import type { Choices } from './choices'
import type { OrderEndpoints, OrderPaymentData } from './contract'
import type { OrderListing } from './sent/listing'

/** The shop's proposal, with the terms of its kind. */
export type Proposal<Terms extends object = object> = OrderPaymentData & Terms

/** The terms in the proposals of these endpoints. */
export type OrderTerms<Endpoints> = Endpoints extends OrderEndpoints<infer Terms> ? Terms : never

/** A sum that the order consists of. Those with a sign are left out when they are 0. */
export interface MoneyRow {
  name: string
  /** Shown in place of the money. */
  text?: string
  money?: string
  /** Whether the sum is added or taken off, as in "+". */
  sign?: string
}

/** The promotion that an order is made in. */
export interface Activity<Terms extends object = object> {
  /** What the row on the checkout says. */
  name: string
  /** What marks the promotion in the sheet that the row opens; `name` by default. */
  tag?: string
  text: (proposal: Proposal<Terms>) => string
  price?: (proposal: Proposal<Terms>) => string
}

/** What is special about one kind of order. */
export interface CheckoutKind<Terms extends object = object> {
  /** Says what is to be ordered. */
  seed: { get: () => object | undefined; remove?: () => void }
  endpoints: OrderEndpoints<Terms>
  /** Where the shop lists such orders, if not among the ordinary ones. Gets the fields of the proposal and of the seed. */
  listing?: (order: Partial<Record<string, unknown>>) => OrderListing
  /**
   * Goods at their usual terms. The customer chooses how to settle the order, and each calculation updates the usable coupons.
   * The shop may want a minimum sum, and a complete address before anything else.
   */
  isOrdinary?: boolean
  /** What the customer is told when there is nothing to order. */
  missing?: string
  /** Replaces `is_virtual` of the shop's proposal. */
  is_virtual?: number

  goods?: {
    picture?: 'goods_image'
    /** The lines show the maker, the specification and the expiry date, in place of the chosen options. */
    isMedicine?: boolean
  }
  /** The shop may ask questions of its own. */
  hasForm?: boolean
  /** No coupon can be used. */
  withoutCoupon?: boolean
  /** Invoices: of the types that the shop offers, or of all. */
  invoice?: 'offered' | 'all'
  activity?: Activity<Terms>
  /** `promotionSums` by default. */
  sums?: (proposal: Proposal<Terms>, choices: Choices) => MoneyRow[]
  /** The order costs nothing, so the checkout only asks about its delivery. */
  isGift?: boolean

  /**
   * The points that the order costs besides money. Calculations don't include them, so the shop is asked for a new proposal
   * before the order is created.
   */
  points?: (proposal: Proposal<Terms>) => number

  bar?: {
    /** Shown before the sum. */
    name?: string
    button?: string
  }

  delivery?: {
    /** Whether anything is delivered. If not, nothing is checked. */
    isNeeded?: (proposal: Proposal<Terms>) => boolean
    /** Virtual goods need no mobile number. */
    withoutMobile?: boolean
    /** Why virtual goods need a mobile number; the usual reason by default. */
    mobileNote?: string
    /** Local delivery needs hours that the shop has set. */
    needsHours?: boolean
    /** The shop has to offer a way of delivery. */
    needsWay?: boolean
    /** The goods come weeks later, so they can be ordered on a day when the shop doesn't deliver. */
    comesLater?: boolean
    /** If calculations don't include the address, the customer chooses an ordinary address even for local delivery. */
    toOrdinary?: boolean
    /** What the customer reads when there is no pickup store. */
    noStore?: string
    /** The checkout that takes the place of this one when the customer chooses another address. */
    goesOnAt?: Route
  }

  payment?: {
    /** Whether the customer pays in the app. If so, confirming the payment creates the order; if not, it is created at once. */
    isDue?: (proposal: Proposal<Terms>) => boolean
    paySource?: PaySource
    /** The name by which the list of such orders recognises the payment, if the list doesn't have the trade number. */
    name?: (seed: object) => string
    /** The most that the balance can pay; the order's sum by default. */
    limit?: (proposal: Proposal<Terms>) => string
  }

  /** What happens once the order exists. */
  ordered?: {
    removesSeed?: boolean
    /** The screen that follows instead of the payment and its result. `id` is the shop's answer to the order. */
    leadsTo?: (id: string, hasToPay: boolean) => string | undefined
    told?: string
  }

  /** The choices that only this kind offers: what the customer has `chosen` if it is still offered, otherwise a default. */
  defaults?: (proposal: Proposal<Terms>, chosen: Partial<Choices>) => Partial<Choices>
  /** What goes with the order besides the choices. */
  fields?: (proposal: Proposal<Terms>, choices: Choices) => object
}

/** Whether there is something to deliver. If so, the customer chooses how. */
export const isDelivered = <Terms extends object>(
  { delivery }: CheckoutKind<Terms>,
  proposal: Proposal<Terms>,
) => !proposal.is_virtual && delivery?.isNeeded?.(proposal) !== false
