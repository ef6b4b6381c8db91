import type { MemberAddress } from '../../src/features/address/contract.ts'
import type { WholeEvaluation } from '../../src/features/goods/evaluationContract.ts'
import type { StoreRecord } from '../../src/features/stores/contract.ts'
import type { Member } from '../account/members.ts'
import type { Sku } from '../catalogue/catalogue.ts'
import type { Package } from '../catalogue/offers/bundlings.ts'
import type { FullReduction, ReductionRule } from '../catalogue/offers/fullReductions.ts'
import type { Coupon } from '../coupons/coupons.ts'
import type { Charge } from '../goods/pricing.ts'
import type { Stocked } from '../goods/stock.ts'
import type { CardUnit } from '../member/levels/cards.ts'
import type { ShopState } from '../state.ts'
import type { Money } from './bill.ts'
import type { Invoice } from './invoice.ts'
import type { Refund } from './refund/refund.ts'
import type { SettlementType } from './settlementTypes.ts'

/** The states of an order, which are also the names of the events that lead to them. */
export type OrderStatus = 'unpaid' | 'paid' | 'shipped' | 'completed' | 'closed'

/** The one record of a purchase, whichever checkout it comes from. Amounts are in cents, times in seconds. */
export interface Order {
  order_id: number
  order_no: string
  /** The trade number of its last payment, which may pay other orders, too. */
  out_trade_no: string
  /** The trade number of its first payment. Once that is paid or closed, all other payments for the order end. */
  due: string
  buyer: Member
  /** The salesman who ordered for the buyer. */
  salesman?: Member
  status: OrderStatus
  /** All states that it has had, from its creation on. */
  events: { status: OrderStatus; time: number }[]
  lines: OrderLine[]
  money: Money
  delivery: Delivery
  settlement: SettlementType
  coupon?: Coupon
  /** The rules of full reductions that it has reached; some bring gifts once it is completed. */
  reductions: { reduction: FullReduction; rule: ReductionRule }[]
  /** Combination packages, whose goods are among the lines. */
  packages: { pack: Package; num: number }[]
  /** The group in which it was bought, once it is paid. The goods aren't sent until the group is complete. */
  group?: ShopState['groups'][number]
  /** The promotion whose checkout it comes from. */
  promotion?: OrderPromotion
  invoice?: Invoice
  /** A customer card that is bought with it. */
  card?: CardUnit
  buyer_message: string
  /** 1 none, 2 an ordinary invoice, 3 a special one. */
  receipt_type: number
  /** The questions of the order form with their answers, as the app sent them. */
  form?: unknown
  /** The paths of pictures that prove a payment outside the app. */
  vouchers?: string[]
  /** The member who paid for the buyer, and who can still see the order. */
  payer?: Member
  /** Who has redeemed its code. */
  verifier?: Member
}

/** A promotion by the name that the app knows, and by the one that customers know. */
export interface OrderPromotion {
  type: string
  name: string
  /** The id of what can only be bought once, such as a bargain. */
  id?: number
  /** The day on which a presale will be sent, in seconds. */
  deliveryTime?: number
}

export interface OrderLine {
  order_goods_id: number
  sku: Sku
  num: number
  /** How many units cost which price. */
  charges: Charge[]
  /** What was paid for the line after all discounts. */
  paid: number
  /** The offer that set its price. */
  offer?: LineOffer
  /** The promotion's own stock, from which the goods were taken. */
  source?: Stocked
  /** The newest is last. Only that one can still be under way. */
  refunds?: Refund[]
  /** What the customer wrote about the goods. */
  review?: WholeEvaluation
}

export type LineOffer = 'seckill' | 'discount' | 'wholesale' | 'bundling' | 'getfree'

export type Delivery =
  | {
      type: 'express' | 'local'
      title: string
      address: MemberAddress
      /** As in 09:05. */ askedTime?: string
    }
  | { type: 'store'; title: string; store: StoreRecord; mobile: string }
  | { type: 'virtual'; title: string; mobile: string }

/** Its group isn't complete yet, so nothing can be sent. */
export const isWaiting = ({ group }: Order) => group?.status === 'running'
