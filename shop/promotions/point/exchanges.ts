import { formatCents } from '../../../src/services/money.ts'
import type { Member } from '../../account/members.ts'
import { draftOf, type Purchase } from '../../checkout/purchase.ts'
import { pictureOf } from '../../goods/description.ts'
import { createPaidOrder, take, type OrderDraft } from '../../orders/life.ts'
import type { Order } from '../../orders/order.ts'
import type { createPayments } from '../../payment/payments.ts'
import type { ShopState } from '../../state.ts'
import { pointOfferWith, type PointOffer } from './offers.ts'

/** What a customer has exchanged points for. Money is in cents, times in seconds. */
export interface Exchange {
  order_id: number
  order_no: string
  out_trade_no: string
  buyer: Member
  status: 'unpaid' | 'completed' | 'closed'
  offer: PointOffer
  num: number
  /** All money that is paid besides the points, and how much of it is freight. */
  money: number
  freight: number
  create_time: number
  close_time: number
  /** For goods: what will be ordered, and the order once everything is paid. */
  draft?: OrderDraft
  order?: Order
}

/** The numbers by which the app knows the kinds of offers. */
export const offerTypes: Record<PointOffer['kind'], number> = { goods: 1, coupon: 2, redPacket: 3 }

export const imageOf = (offer: PointOffer) => (offer.kind === 'goods' ? pictureOf(offer.sku) : '')

const now = () => Math.floor(Date.now() / 1000)

/** The earlier exchanges of customer 101, with their age in hours. */
const earlier: [Exchange['status'], number][] = [
  ['unpaid', 0],
  ['closed', 60],
  ['completed', 200],
  ['completed', 420],
]

/** The exchanges of all customers. `createWalletHistory` books the points of the earlier ones. */
export function createExchanges(payments: ReturnType<typeof createPayments>, members: readonly Member[]) {
  const buyer = members.find(({ member_id }) => member_id === 101)
  return earlier.flatMap(([status, age], index): Exchange[] => {
    const order_id = index + 1
    const offer = pointOfferWith(order_id)
    if (!buyer || !offer) return []
    const create_time = now() - age * 3600
    const exchange: Exchange = {
      order_id,
      offer,
      buyer,
      status,
      create_time,
      order_no: `JF${create_time}${order_id}`,
      out_trade_no: `${create_time}00${order_id}`,
      num: 1,
      money: offer.price,
      freight: 0,
      close_time: status === 'closed' ? create_time + 1800 : 0,
    }
    if (status === 'unpaid') {
      exchange.out_trade_no = payments.open(purposeOf(exchange, offer.price), () => {
        exchange.status = 'completed'
      })
    }
    return [exchange]
  })
}

const purposeOf = ({ offer }: Pick<Exchange, 'offer'>, due: number) => ({
  pay_money: formatCents(due),
  pay_body: `积分兑换 ${offer.name}`,
})

/** Takes the points. If money is due as well, it is paid next. If not, the exchange is complete at once. */
export function exchange(purchase: Purchase, offer: PointOffer, num: number): Exchange {
  const { shop, buyer, bill } = purchase
  const { order_money, balance_money, pay_money, delivery_money } = bill.money
  const order_id = shop.exchanges.length + 1
  const draft = offer.kind === 'goods' ? draftOf(purchase) : undefined
  const started: Exchange = {
    order_id,
    offer,
    buyer,
    num,
    draft,
    order_no: `JF${now()}${order_id}`,
    out_trade_no: '',
    status: 'unpaid',
    money: order_money,
    freight: delivery_money,
    create_time: now(),
    close_time: 0,
  }
  shop.exchanges.push(started)
  if (draft) take(shop, draft, 1)
  else shop.stock.take(offer, num)
  const record = { from_type: 'pointexchange', type_tag: order_id } as const
  shop.wallets.book(buyer, { ...record, account: 'point', amount: -offer.point * num })
  shop.wallets.payOrder(buyer, order_id, { balance: balance_money, points: 0 }, 'exchangepay')
  started.out_trade_no = shop.payments.open(purposeOf(started, pay_money), () => complete(shop, started))
  if (started.status === 'unpaid') {
    setTimeout(() => closeExchange(shop, started), shop.orders.autoClose * 1000).unref()
  }
  return started
}

/** Hands out what the customer gets for the points. */
function complete(shop: ShopState, done: Exchange) {
  const { offer, buyer, num, order_id, draft } = done
  done.status = 'completed'
  if (draft) done.order = createPaidOrder(shop, draft, done.out_trade_no)
  if (offer.kind === 'redPacket') {
    const record = { from_type: 'hongbaoexchange', type_tag: order_id } as const
    shop.wallets.book(buyer, { ...record, account: 'balance_money', amount: offer.balance * num })
  }
  if (offer.kind !== 'coupon') return
  for (let count = 0; count < num; count++) shop.coupons.give(offer.coupon, buyer.member_id)
}

/** Closes an unpaid exchange and gives its points back. Returns false for any other exchange. */
export function closeExchange(shop: ShopState, given: Exchange): boolean {
  const { offer, buyer, num, order_id, draft } = given
  if (given.status !== 'unpaid') return false
  given.status = 'closed'
  given.close_time = now()
  shop.payments.close(given.out_trade_no)
  if (draft) take(shop, draft, -1)
  shop.wallets.returnOrder(buyer, order_id, 'exchangepay')
  const record = { from_type: 'pointexchangerefund', type_tag: order_id } as const
  shop.wallets.book(buyer, { ...record, account: 'point', amount: offer.point * num })
  return true
}
