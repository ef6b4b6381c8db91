/*
 * Lets members list, open and close their exchanges of points, and adds the route for the goods on
 * offer. Each handler limits itself to the exchanges of the member who calls, and recordOf turns
 * an exchange into the record that both the list and the single view send. Closing itself is left
 * to closeExchange.
 */
import {
  closePointOrder,
  pointOrderInfo,
  pointOrderPage,
  type PointOrder,
} from '../../../src/features/orders/pointContract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { ok, on, pageOf, type Call, type Sent } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { closeExchange, imageOf, offerTypes, type Exchange } from './exchanges.ts'
import { pointGoodsRoute } from './goodsPage.ts'

const statusCodes = { unpaid: 0, completed: 1, closed: -1 }

/** An exchange of the member who is logged in. Refuses those of others. */
function exchangeFor({ member, shop, fields }: Call<{ order_id: number | string }>) {
  const buyer = member()
  const exchange = shop.exchanges.find(({ order_id }) => order_id === Number(fields.order_id))
  // An unknown id gives undefined, which isn't the buyer either, so it gets the same refusal as
  // somebody else's exchange.
  if (exchange?.buyer !== buyer) throw new Refusal('订单不存在')
  return exchange
}

/**
 * Points and price are kept per piece and multiplied here: two of the first offer, at 2000 points
 * and 39 yuan each, show 4000 points and 78 yuan. The order's fields stay undefined while the
 * exchange has no order.
 */
function recordOf(exchange: Exchange): Sent<PointOrder> {
  const { offer, status, num, money, freight, order } = exchange
  const { order_id, order_no, out_trade_no, create_time, close_time } = exchange
  return {
    order_id,
    order_no,
    out_trade_no,
    create_time,
    close_time,
    num,
    order_status: statusCodes[status],
    type: offerTypes[offer.kind],
    relate_order_id: order?.order_id,
    delivery_type: order?.delivery.type,
    exchange_goods_id: offer.id,
    exchange_name: offer.name,
    exchange_image: imageOf(offer),
    point: offer.point * num,
    price: formatCents(offer.price * num),
    delivery_price: formatCents(freight),
    order_money: formatCents(money),
  }
}

export const pointRoutes = [
  pointGoodsRoute,

  on(pointOrderPage, ({ fields, member, shop }) => {
    const buyer = member()
    const own = shop.exchanges.filter((exchange) => exchange.buyer === buyer)
    // Sorts the filtered copy, so shop.exchanges keeps its own order.
    const newest = own.sort((one, other) => other.create_time - one.create_time)
    const { list, ...counts } = pageOf(newest, fields)
    return ok({ ...counts, list: list.map(recordOf) })
  }),

  on(pointOrderInfo, (call) => ok(recordOf(exchangeFor(call)))),

  on(closePointOrder, (call) => {
    if (!closeExchange(call.shop, exchangeFor(call))) throw new Refusal('该兑换已支付或已关闭')
    return ok()
  }),
]
