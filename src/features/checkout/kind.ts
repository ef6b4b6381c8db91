import type { PaySource } from '@/features/payment/paySource'
import type { Route } from '@/services/routeTable'
import type { Choices } from './choices'
import type { OrderEndpoints, OrderPaymentData } from './contract'
import type { OrderListing } from './sent/listing'

/** The shop's proposal, with the terms of its kind. */
export type Proposal<Terms extends object = object> = OrderPaymentData & Terms

/** The terms that endpoints tell. */
export type OrderTerms<Endpoints> = Endpoints extends OrderEndpoints<infer Terms> ? Terms : never

/** A sum that the order consists of. Those with a sign are left out when they are 0. */
export interface MoneyRow {
  name: string
  /** Stands in place of the money. */
  text?: string
  money?: string
  /** How it counts, as in "+". */
  sign?: string
}

/** The promotion that an order is made in. */
export interface Activity<Terms extends object = object> {
  /** What the row on the checkout says. */
  name: string
  /** What marks the promotion in the sheet that the row opens; `name` unless given. */
  tag?: string
  text: (proposal: Proposal<Terms>) => string
  price?: (proposal: Proposal<Terms>) => string
}

/** What one kind of order has of its own. Everything may be left out but what says what is ordered, and where. */
export interface CheckoutKind<Terms extends object = object> {
  /** Says what is to be ordered. */
  seed: { get: () => object | undefined; remove?: () => void }
  endpoints: OrderEndpoints<Terms>
  /** Where its orders are listed, if not among the ordinary ones. Gets the proposal together with what it is for. */
  listing?: (order: Partial<Record<string, unknown>>) => OrderListing
  /**
   * Goods at their usual terms: the customer chooses how to settle the order, and each calculation tells which coupons count, not the
   * proposal alone. The shop may want a least sum, and a complete address before anything else.
   */
  isOrdinary?: boolean
  /** What the customer is told when there is nothing to order. */
  missing?: string
  /** Takes the place of what the shop says about it. */
  is_virtual?: number

  goods?: {
    picture?: 'goods_image'
    /** The lines tell the maker, the specification and the expiry date, in place of what was chosen. */
    isMedicine?: boolean
  }
  /** The shop may ask questions of its own. */
  hasForm?: boolean
  /** The best coupon doesn't count by itself. */
  withoutCoupon?: boolean
  /** Invoices: of the types that the shop offers, or of all. */
  invoice?: 'offered' | 'all'
  activity?: Activity<Terms>
  /** The usual ones of a promotion unless given. */
  sums?: (proposal: Proposal<Terms>, choices: Choices) => MoneyRow[]
  /** Costs nothing, so that only its delivery is asked for. */
  isGift?: boolean

  /**
   * What it costs besides money. No calculation tells that, so the shop is asked for another proposal before the order is
   * made.
   */
  points?: (proposal: Proposal<Terms>) => number

  bar?: {
    /** Stands before the sum. */
    name?: string
    button?: string
  }

  delivery?: {
    /** Whether anything is delivered. If not, nothing is checked. */
    isNeeded?: (proposal: Proposal<Terms>) => boolean
    /** Virtual goods come without a call. */
    withoutMobile?: boolean
    /** Why they need a mobile number; the usual reason unless given. */
    mobileNote?: string
    /** The shop can't deliver itself before it has said when. */
    needsHours?: boolean
    /** The shop has to offer a way of delivery. */
    needsWay?: boolean
    /** The goods come weeks later, so they can be ordered on a day when the shop doesn't deliver. */
    comesLater?: boolean
    /** Where no calculation tells the address, the shop itself delivers to the ordinary one, too. */
    toOrdinary?: boolean
    /** What is said without a pickup store. */
    noStore?: string
    /** The checkout that takes the place of this one when the customer chooses another address. */
    goesOnAt?: Route
  }

  payment?: {
    /** Whether the customer pays here: the popup comes first, and its confirmation makes the order. If not, it is made at once. */
    isDue?: (proposal: Proposal<Terms>) => boolean
    paySource?: PaySource
    /** What else than the trade number tells the payment apart, where the order's list doesn't have that. */
    name?: (seed: object) => string
    /** The most that the balance can pay; the order's sum unless given. */
    limit?: (proposal: Proposal<Terms>) => string
  }

  /** Once the order exists. */
  ordered?: {
    removesSeed?: boolean
    /** Another address than the payment or its result. `id` is what the shop has answered. */
    leadsTo?: (id: string, hasToPay: boolean) => string | undefined
    told?: string
  }

  /** The choices in what only this kind offers: what the customer has chosen if it is offered, or else the first. */
  defaults?: (proposal: Proposal<Terms>, chosen: Partial<Choices>) => Partial<Choices>
  /** What goes with the order besides the choices. */
  fields?: (proposal: Proposal<Terms>, choices: Choices) => object
}

/** Whether there is something to deliver, so that its customer chooses how. */
export const isDelivered = <Terms extends object>(
  { delivery }: CheckoutKind<Terms>,
  proposal: Proposal<Terms>,
) => !proposal.is_virtual && delivery?.isNeeded?.(proposal) !== false
