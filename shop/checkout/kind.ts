import type { OrderEndpoints } from '../../src/features/checkout/contract.ts'
import type { Member } from '../account/members.ts'
import type { Viewer } from '../goods/viewer.ts'
import type { Order } from '../orders/order.ts'
import type { Sent } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { Basket } from './basket.ts'

/** The fields that say what is bought. Each kind of checkout has its own. */
export type Seed = Readonly<Partial<Record<string, string>>>

/** What customers can use or ask for. */
type Choice = 'coupons' | 'points' | 'card' | 'receipt' | 'invoice' | 'form'

/** What one kind of checkout sells, and what is special about it. `terms` are the fields that only its proposal has. */
export interface CheckoutKind<Terms extends object = object> {
  endpoints: OrderEndpoints<Terms>
  allows: readonly Choice[]
  /** Refuses what can't be bought. `member` is the one who orders, perhaps a salesman for a customer. */
  read: (seed: Seed, viewer: Viewer, member: Member) => Basket & { terms?: Sent<Terms> }
  /** Its proposal has the ways of delivery at the top level, not in `shop_goods_list`. */
  isFlat?: boolean
  /** Only its proposal has the address: a calculation leaves it out. */
  proposesAddress?: boolean
}

/** Makes the compiler compare the terms that `read` returns with those that the app knows. */
export const checkoutKind = <Terms extends object>(kind: CheckoutKind<Terms>): CheckoutKind => kind

/** What a purchase returns: the trade number by which it is paid. */
export type Result = Pick<Order, 'out_trade_no'>

/** The quantity in a seed. */
export function readNum(text?: string) {
  const num = Number(text)
  if (!Number.isInteger(num) || num < 1) throw new Refusal('请选择要购买的商品')
  return num
}
