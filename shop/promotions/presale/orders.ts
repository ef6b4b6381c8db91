import { formatCents } from '../../../src/services/money.ts'
import { scheduleOf, type PresaleOffer } from '../../catalogue/offers/presales.ts'
import type { Purchase } from '../../checkout/purchase.ts'
import { draftOf } from '../../checkout/purchase.ts'
import { createPaidOrder, take, type OrderDraft } from '../../orders/life.ts'
import type { Order } from '../../orders/order.ts'
import { Refusal } from '../../refusal.ts'
import type { ShopState } from '../../state.ts'

/**
 * Goods that are booked with a deposit. Once the rest is paid as well, they become an ordinary order. Amounts are in
 * cents. Times are in seconds, and 0 for what hasn't happened.
 */
export interface PresaleOrder extends Pick<OrderDraft, 'buyer' | 'salesman'> {
  id: number
  order_no: string
  offer: PresaleOffer
  status: 'unpaid' | 'booked' | 'completed' | 'closed'
  /** 1: the customer has asked for the deposit back, -1: the shop has refused to pay it back. */
  refund_status?: number
  /** The customer has removed it from the list of orders. */
  isDeleted?: boolean
  /** What will be ordered. */
  draft: OrderDraft
  deposit: number
  /** How much of the price the deposit covers. */
  worth: number
  /** The trade number of the deposit. */
  out_trade_no: string
  /** The payment of the rest, once it has begun. */
  final?: { out_trade_no: string; balance: number }
  schedule: ReturnType<typeof scheduleOf>
  create_time: number
  pay_deposit_time: number
  pay_final_time: number
  close_time: number
  order?: Order
}

const now = () => Math.floor(Date.now() / 1000)

/** Books the goods that the customer has chosen. The booking closes by itself if the deposit isn't paid. */
export function book(purchase: Purchase, offer: PresaleOffer): PresaleOrder {
  const { shop, basket } = purchase
  const { amount = 0, worth = 0 } = basket.deposit ?? {}
  const draft = draftOf(purchase)
  const { buyer, salesman, money } = draft
  const id = shop.presales.length + 1
  const order_no = `YS${now()}${String(id).padStart(4, '0')}`
  const presale: PresaleOrder = {
    id,
    order_no,
    offer,
    buyer,
    salesman,
    draft,
    worth,
    deposit: amount,
    status: 'unpaid',
    out_trade_no: '',
    schedule: scheduleOf(offer, now()),
    create_time: now(),
    pay_deposit_time: 0,
    pay_final_time: 0,
    close_time: 0,
  }
  shop.presales.push(presale)
  take(shop, draft, 1)
  shop.wallets.payOrder(buyer, id, { balance: money.balance_money, points: 0 }, 'presale')
  const purpose = { pay_money: formatCents(money.pay_money), pay_body: `预售定金 ${order_no}` }
  presale.out_trade_no = shop.payments.open(purpose, () => {
    presale.status = 'booked'
    presale.pay_deposit_time = now()
  })
  if (presale.status === 'unpaid') {
    setTimeout(() => closePresale(shop, presale), shop.orders.autoClose * 1000).unref()
  }
  return presale
}

function end(shop: ShopState, presale: PresaleOrder) {
  const { buyer, id, draft, final } = presale
  presale.status = 'closed'
  presale.close_time = now()
  take(shop, draft, -1)
  if (!final) return
  shop.payments.close(final.out_trade_no)
  shop.wallets.returnOrder(buyer, id, 'presalefinal')
}

/** Closes a booking whose deposit wasn't paid. Returns false for any other. */
export function closePresale(shop: ShopState, presale: PresaleOrder): boolean {
  if (presale.status !== 'unpaid') return false
  end(shop, presale)
  shop.payments.close(presale.out_trade_no)
  shop.wallets.returnOrder(presale.buyer, presale.id, 'presale')
  return true
}

function returnDeposit(shop: ShopState, presale: PresaleOrder) {
  const { buyer, id, draft } = presale
  end(shop, presale)
  shop.wallets.returnOrder(buyer, id, 'presale')
  const amount = draft.money.pay_money
  shop.wallets.book(buyer, { account: 'balance', amount, from_type: 'presale', type_tag: id })
}

/** The customer asks for the deposit back. If the terms allow it, the shop returns it a minute later. */
export function refundDeposit(shop: ShopState, presale: PresaleOrder) {
  if (presale.status !== 'booked' || presale.refund_status === 1) throw new Refusal('当前状态不能退定金')
  if (presale.offer.is_deposit_back) throw new Refusal('该商品的定金不支持退款')
  presale.refund_status = 1
  setTimeout(() => {
    if (presale.status === 'booked') returnDeposit(shop, presale)
  }, 60_000).unref()
}

/** Begins the payment of the rest, or continues it. Returns its trade number. */
export function payRest(shop: ShopState, presale: PresaleOrder, usesBalance: boolean): string {
  const { buyer, id, order_no, schedule, status, draft } = presale
  const isRefunding = presale.refund_status === 1
  if (presale.final && status !== 'closed' && !isRefunding) return presale.final.out_trade_no
  const isOpen = schedule.pay_start_time < now() && now() < schedule.pay_end_time
  if (status !== 'booked' || !isOpen || isRefunding) throw new Refusal('当前不能支付尾款')
  const { final_money } = draft.money
  const balance = usesBalance ? Math.min(shop.wallets.balanceOf(buyer), final_money) : 0
  const final = { out_trade_no: '', balance }
  presale.final = final
  shop.wallets.payOrder(buyer, id, { balance, points: 0 }, 'presalefinal')
  const purpose = { pay_money: formatCents(final_money - balance), pay_body: `预售尾款 ${order_no}` }
  final.out_trade_no = shop.payments.open(purpose, () => complete(shop, presale))
  return final.out_trade_no
}

/** Everything is paid, so the goods are ordered. What the deposit has saved is taken off the order's price. */
function complete(shop: ShopState, presale: PresaleOrder) {
  const { draft, deposit, final, schedule, out_trade_no } = presale
  const { money, lines, promotion } = draft
  const saved = money.order_money - deposit - money.final_money
  const order_money = money.order_money - saved
  const balance_money = money.balance_money + (final?.balance ?? 0)
  presale.status = 'completed'
  presale.pay_final_time = now()
  const { deliver_type, deliver_time } = schedule
  presale.order = createPaidOrder(
    shop,
    {
      ...draft,
      lines: lines.map((line, index) => (index ? line : { ...line, paid: line.paid - saved })),
      money: {
        ...money,
        promotion_money: money.promotion_money + saved,
        order_money,
        balance_money,
        pay_money: order_money - balance_money,
        final_money: 0,
      },
      promotion: promotion && {
        ...promotion,
        deliveryTime: deliver_type ? now() + deliver_time * 86_400 : deliver_time,
      },
    },
    out_trade_no,
  )
}

/** Ends the presales whose rest wasn't paid in time. The deposit goes back unless the terms say otherwise. */
export function endPresales(shop: ShopState) {
  for (const presale of shop.presales) {
    if (presale.status !== 'booked' || presale.schedule.pay_end_time > now()) continue
    if (presale.offer.is_deposit_back) end(shop, presale)
    else returnDeposit(shop, presale)
  }
}
