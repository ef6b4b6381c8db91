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

/** What happens to an order, each leaving it in the state of that name. */
export type OrderStatus = 'unpaid' | 'paid' | 'shipped' | 'completed' | 'closed'

/** The one record of a purchase, whichever checkout it comes from. Amounts are in cents, times in seconds. */
export interface Order {
  order_id: number
  order_no: string
  /** The trade number of its last payment, which may pay other orders, too. */
  out_trade_no: string
  /** That of its first one. All others end with it. */
  due: string
  buyer: Member
  /** The salesman who has ordered for him. */
  salesman?: Member
  status: OrderStatus
  /** How it came to that, from its creation on. */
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
  /** The group that it was bought in, once it is paid. The goods wait until that is complete. */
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
  /** Who has paid it for the buyer. He may go on seeing it. */
  payer?: Member
  /** Who has redeemed its code. */
  verifier?: Member
}

/** A promotion by the name that the app knows, and by the one that customers know. */
export interface OrderPromotion {
  type: string
  name: string
  /** What of it can only be bought once. */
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
  /** What a promotion has of the goods, of which these were taken. */
  source?: Stocked
  /** The newest is last. Only that one can still be under way. */
  refunds?: Refund[]
  /** What the customer has written about it. */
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
