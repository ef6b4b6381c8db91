import { closePointOrder, pointOrder } from '../../src/features/orders/pointContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

const statusCodes = { unpaid: 0, completed: 1, closed: -1 }
const types = { goods: 1, coupon: 2, redPacket: 3 }

/** An exchange of the member himself. */
function exchangeFor({ member, shop, fields }: Call<{ order_id: number | string }>) {
  const { member_id } = member()
  const exchange = shop.exchanges.find(({ order_id }) => order_id === Number(fields.order_id))
  if (exchange?.member_id !== member_id) throw new Refusal('订单不存在')
  return exchange
}

export const pointRoutes = [
  on(pointOrder, (call) => {
    const { item, status, order_id, order_no, out_trade_no, create_time, close_time } = exchangeFor(call)
    const price = formatCents(item.price)
    return ok({
      order_id,
      order_no,
      out_trade_no,
      create_time,
      close_time,
      order_status: statusCodes[status],
      type: types[item.kind],
      exchange_goods_id: item.id,
      exchange_name: item.name,
      exchange_image: item.image,
      num: 1,
      point: item.point,
      price,
      delivery_price: '0.00',
      order_money: price,
    })
  }),

  on(closePointOrder, (call) => {
    const { member, shop } = call
    const exchange = exchangeFor(call)
    if (exchange.status !== 'unpaid') throw new Refusal('该兑换已支付或已关闭')
    exchange.status = 'closed'
    exchange.close_time = Math.floor(Date.now() / 1000)
    shop.payments.close(exchange.out_trade_no)
    const { point: amount } = exchange.item
    shop.wallets.book(member(), {
      account: 'point',
      amount,
      from_type: 'pointexchangerefund',
      type_tag: exchange.order_id,
    })
    return ok()
  }),
]
