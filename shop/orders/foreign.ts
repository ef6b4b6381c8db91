import { agentDetail, agentPay } from '../../src/features/orders/contract.ts'
import { on, ok, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { lineRecord, orderRecord } from './record.ts'

/** Any member with the link that the buyer has shared can see and pay the order. */
function sharedOrder({ shop, member }: Call<object>, id?: string) {
  member()
  const order = shop.orders.all.find(({ order_id }) => order_id === Number(id))
  if (!order) throw new Refusal('订单不存在')
  return order
}

/** The documents, and the codes that give access to the goods. Only the buyer may see these. */
const hidden = {
  delivery_code: undefined,
  pickup: undefined,
  virtual_code: undefined,
  virtualgoods: undefined,
  virtual_goods: undefined,
  invoice_image: undefined,
  voucher_img: undefined,
}

export const foreignOrderRoutes = [
  on(agentDetail, (call) => {
    const order = sharedOrder(call, call.fields.order_id)
    const record = orderRecord(order, call.shop, call.origin)
    if (order.buyer === call.member()) return ok(record)
    if (order.status !== 'unpaid' && order.payer !== call.member()) throw new Refusal('订单已支付或已关闭')
    // Refunds are between the shop and the buyer.
    const order_goods = order.lines.map((line) => ({ ...lineRecord(line), refund_status: 0 }))
    return ok({ ...record, ...hidden, is_enable_refund: false, order_goods })
  }),

  on(agentPay, (call) => {
    const order = sharedOrder(call, call.fields.order_ids)
    const { status, settlement, due } = order
    if (status !== 'unpaid') throw new Refusal('订单已支付或已关闭')
    if (!settlement.is_pay) throw new Refusal('该订单无需在线支付')
    if (!call.fields.openid) throw new Refusal('请在微信中支付')
    // Several members may open the payment. Each gets a separate one, which shows who has really paid.
    const { payments } = call.shop
    const payer = call.member()
    const paid = () => void (order.payer = payer)
    return ok(payments.openTogether(payments.infoOf(due), [due], paid))
  }),
]
