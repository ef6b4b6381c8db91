import { formatCents } from '../../../src/services/money.ts'
import { Refusal } from '../../refusal.ts'
import type { ShopState } from '../../state.ts'
import { advance, takeGoods } from '../life.ts'
import { settleRewards } from '../moves.ts'
import { isWaiting, type Order, type OrderLine } from '../order.ts'
import {
  amountFor,
  casesIn,
  freightFor,
  isUnderWay,
  newestRefund,
  pointsFor,
  refundFor,
  toBalance,
  unitsLeft,
  type Refund,
  type RefundCase,
  type RefundStatus,
} from './refund.ts'

const now = () => Math.floor(Date.now() / 1000)

const isSent = ({ status }: Order) => status === 'shipped' || status === 'completed'

/** Goods can only be returned if they were sent. */
export const canReturn = (order: Order) => isSent(order) && order.delivery.type !== 'virtual'

/** Refuses what can't be refunded at all. */
export function checkRefundable(order: Order, line: OrderLine) {
  if (order.status !== 'paid' && !isSent(order)) throw new Refusal('订单当前状态不能退款')
  if (order.promotion?.type === 'pointexchange') throw new Refusal('积分兑换的商品不支持退款')
  if (isWaiting(order)) throw new Refusal('拼团中的订单暂不能退款，未成团将自动退款')
  const isUsed = order.delivery.type === 'virtual' && order.status === 'completed'
  if (isUsed) throw new Refusal('已使用的商品不能退款')
  if (!unitsLeft(line)) throw new Refusal('该商品已全部退款')
}

type Application = Pick<Refund, 'num' | 'returnsGoods' | 'reason' | 'remark'>

export function checkApplication(order: Order, line: OrderLine, application: Application) {
  checkRefundable(order, line)
  if (isUnderWay(newestRefund(line))) throw new Refusal('该商品正在退款中，请勿重复申请')
  const { num, returnsGoods, reason } = application
  if (!num) throw new Refusal('请选择退货数量')
  if (!reason) throw new Refusal('请选择退款原因')
  if (returnsGoods && !canReturn(order)) throw new Refusal('商品未发货，无需退货')
}

/** Begins a refund that has been checked. The shop can also begin one itself. */
export function applyFor(order: Order, line: OrderLine, application: Application, isCustomer = true): Refund {
  const { num, returnsGoods, reason, remark } = application
  const amount = refundFor(order, line, num)
  const refunds = (line.refunds ??= [])
  const refund: Refund = {
    refund_no: `TK${now()}${line.order_goods_id}${refunds.length}`,
    status: 'applied',
    num,
    returnsGoods,
    reason,
    remark,
    amount,
    points: pointsFor(order, line, num),
    log: [
      {
        isCustomer,
        time: now(),
        action: `${isCustomer ? '买家申请' : '卖家发起'}${returnsGoods ? '退货退款' : '退款'}，金额￥${formatCents(amount)}`,
        desc: `退款原因：${reason}`,
      },
    ],
  }
  refunds.push(refund)
  return refund
}

/** Brings a refund into a new state. */
export function note(refund: Refund, status: RefundStatus, isCustomer: boolean, action: string, desc = '') {
  refund.status = status
  refund.log.push({ isCustomer, time: now(), action, desc })
}

/** Whether all refunds go to the balance, because nothing was paid outside the app. */
export const isToBalance = ({ settlement, money }: Order) => settlement.is_pay === 1 || !money.pay_money

/** Gives money and points back to the customer, and the goods to the stock if the shop has them. */
function payBack(shop: ShopState, { order, line, refund }: RefundCase) {
  const { buyer } = order
  const { num, returnsGoods } = refund
  // Calculated anew, as other refunds may have been paid, refused or withdrawn since the application.
  const amount = amountFor(line, num) + freightFor(order, (other) => (other === line ? num : 0))
  const points = pointsFor(order, line, num)
  Object.assign(refund, { asked: refund.amount, amount, points })
  note(refund, 'refunded', false, `卖家已退款￥${formatCents(amount)}`)
  const record = { from_type: 'refund', type_tag: order.order_id } as const
  shop.wallets.book(buyer, { ...record, account: 'balance', amount: toBalance(order, refund) })
  shop.wallets.book(buyer, { ...record, account: 'point', amount: points })
  if (order.status === 'completed') settleRewards(shop, order)
  if (returnsGoods || !isSent(order)) takeGoods(shop, buyer, line, -num)
  // There is nothing left to send or to receive.
  if (order.status !== 'completed' && !order.lines.some(unitsLeft)) advance(order, 'closed')
}

/** Refunds everything left of a paid order that the shop won't fulfil, and gives back its coupon. */
export function refundOrder(shop: ShopState, order: Order, reason: string) {
  for (const line of order.lines) {
    const application = { num: unitsLeft(line), returnsGoods: false, reason, remark: '' }
    payBack(shop, { order, line, refund: applyFor(order, line, application, false) })
  }
  if (order.coupon) order.coupon.isUsed = false
}

/** Does the shop's next step for a refund. If the shop is waiting for the goods, this returns them in the customer's place. */
function moveOn(shop: ShopState, refundCase: RefundCase) {
  const { refund } = refundCase
  const { status, returnsGoods } = refund
  if (status === 'applied' && returnsGoods) {
    note(refund, 'agreed', false, '卖家同意退货', '请将商品寄回退货地址，并填写物流单号')
  } else if (status === 'agreed') note(refund, 'returned', true, '买家已寄回商品')
  else if (isUnderWay(refund)) payBack(shop, refundCase)
}

/**
 * Moves a refund on in development, as in `/_shop/refund?order_goods_id=12001`: one step, or with `to=refused` to its
 * refusal. Without an id, it is the newest refund under way.
 */
export function moveRefund(shop: ShopState, query: URLSearchParams) {
  const id = query.get('order_goods_id')
  const refundCase = casesIn(shop.orders.all).find(({ line, refund }) =>
    id === null ? isUnderWay(refund) : line.order_goods_id === Number(id),
  )
  if (!refundCase) return null
  const { refund, line } = refundCase
  if (query.get('to') !== 'refused') moveOn(shop, refundCase)
  else if (isUnderWay(refund)) note(refund, 'refused', false, '卖家拒绝退款', '商品不符合退款条件')
  return { order_goods_id: line.order_goods_id, refund_no: refund.refund_no, status: refund.status }
}
