/*
 * Answers two requests about a member's point exchanges: one returns the details, the other closes
 * the exchange. Both go through `exchangeFor`, so an exchange of somebody else is refused before
 * anything is read out or changed.
 */
import { closePointOrder, pointOrder } from '../../src/features/orders/pointContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { closeExchange, imageOf } from './exchanges.ts'

const statusCodes = { unpaid: 0, completed: 1, closed: -1 }
const types = { goods: 1, coupon: 2, redPacket: 3 }

/** An exchange of the member himself. */
function exchangeFor({ member, shop, fields }: Call<{ order_id: number | string }>) {
  const buyer = member()
  const exchange = shop.exchanges.find(({ order_id }) => order_id === Number(fields.order_id))
  // An id that matches nothing gives undefined here, which differs from the member, so a missing
  // exchange and another member's get the same refusal.
  if (exchange?.buyer !== buyer) throw new Refusal('订单不存在')
  return exchange
}

export const pointRoutes = [
  on(pointOrder, (call) => {
    const exchange = exchangeFor(call)
    const { offer, status, num, money, freight, order } = exchange
    const { order_id, order_no, out_trade_no, create_time, close_time } = exchange
    // `point` covers the whole exchange while `price` stays per unit: 3 units of a 200-point offer
    // give 600. The two fields taken from `order` are undefined while the exchange has none.
    return ok({
      ...{ order_id, order_no, out_trade_no, create_time, close_time, num },
      order_status: statusCodes[status],
      type: types[offer.kind],
      relate_order_id: order?.order_id,
      delivery_type: order?.delivery.type,
      exchange_goods_id: offer.id,
      exchange_name: offer.name,
      exchange_image: imageOf(offer),
      point: offer.point * num,
      price: formatCents(offer.price),
      delivery_price: formatCents(freight),
      order_money: formatCents(money),
    })
  }),

  on(closePointOrder, (call) => {
    if (!closeExchange(call.shop, exchangeFor(call))) throw new Refusal('该兑换已支付或已关闭')
    return ok()
  }),
]
