import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** An exchange of points, and perhaps money, for goods, a coupon or a red packet. Times are in seconds. */
export type PointOrder = typeof noPointOrder
export const noPointOrder = {
  order_id: 0,
  order_no: '',
  out_trade_no: '',
  /** 0 waits for the payment, 1 done, -1 closed. */
  order_status: NaN,
  /** 1 goods, 2 a coupon, 3 a red packet. */
  type: 0,
  /** Exchanged goods are sent with an order of their own: its id, and how ("store", "local" or otherwise). */
  relate_order_id: 0,
  delivery_type: '',
  exchange_goods_id: 0,
  exchange_name: '',
  exchange_image: '',
  num: 0,
  /** The points for all pieces, and the money due besides them. */
  point: 0,
  price: '',
  delivery_price: '',
  order_money: '',
  create_time: 0,
  /** 0 while it isn't closed. */
  close_time: 0,
}

export const pointOrderPage = endpoint('/pointexchange/api/order/page', {
  fields: typed<PageFields>(),
  data: pageOf(noPointOrder),
  unsure: ['exchange_goods_id', 'delivery_price', 'order_money', 'create_time', 'close_time'],
})

interface OrderField {
  order_id: number | string
}
export const pointOrderInfo = endpoint('/pointexchange/api/order/info', {
  fields: typed<OrderField>(),
  data: noPointOrder,
  needs: 'order_id',
})
export const closePointOrder = endpoint('/pointexchange/api/order/close', {
  changes: true,
  fields: typed<OrderField>(),
})
