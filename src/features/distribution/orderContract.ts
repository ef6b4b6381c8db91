import { asSent } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** A line of an order, and who earns with it: the distributor who has brought the buyer, and the next two above. */
export type FenxiaoOrderGoods = typeof noOrderGoods
const noOrderGoods = {
  fenxiao_order_id: 0,
  sku_image: '',
  sku_name: '',
  attr: { attr_factory: '', attr_specs: '' },
  status_name: '',
  real_goods_money: '',
  num: 0,
  one_fenxiao_id: asSent,
  one_fenxiao_name: '',
  one_commission: '',
  two_fenxiao_id: asSent,
  two_fenxiao_name: '',
  two_commission: '',
  three_fenxiao_id: asSent,
  three_fenxiao_name: '',
  three_commission: '',
}

/** Whether the commission of an order was paid out, or lost with a refund. */
const noSettlement = { is_refund: 0, is_settlement: 0 }

/** An order that brings commission. */
export type FenxiaoOrder = typeof noOrder
const noOrder = {
  ...noSettlement,
  order_id: 0,
  order_no: '',
  member_name: '',
  mobile: '',
  /** The distributor who has brought the buyer. */
  fenxiao_name: '',
  /** The distributor who is looking at the order, and doesn't see what the distributors above earn. */
  fenxiao_id: asSent,
  count_money: '',
  /** 0 unpaid, 1 paid, 3 shipped, 10 completed; 2 is waiting for pickup. */
  order_status: 0,
  order_status_name: '',
  /** Seconds until the order counts as received, or 0. */
  auto_delivery_time: 0,
  order_list: [noOrderGoods],
}

/** What orders can be filtered by. Empty fields don't filter. */
export type FenxiaoOrderFilter = typeof anyOrder
export const anyOrder = {
  /** The first and the last day, as in 2024-03-05. */
  pay_time: '',
  end_time: '',
  /** A distributor's name. */
  salesman: '',
  /** A customer's name or phone number. */
  customername: '',
  order_status: '' as number | '',
  order_no: '',
}

interface OrderFields extends FenxiaoOrderFilter, PageFields {
  /** 0 all, 1 to be settled, 2 settled, 3 refunded. */
  is_settlement: number
}

/** The orders that the user earns commission with. */
export const fenxiaoOrderPage = endpoint('/fenxiao/api/order/newPage', {
  fields: typed<OrderFields>(),
  data: pageOf(noOrder),
})
/** The same orders, but only those that a member of the user's team has made. */
export const memberOrderPage = endpoint('/fenxiao/api/order/newMemberPage', {
  fields: typed<OrderFields & { member_id: string }>(),
  data: pageOf(noOrder),
})

/** A line of an order, with what the user earns with it. `commission_level`: how many levels the user is above the buyer. */
export const fenxiaoOrderInfo = endpoint('/fenxiao/api/order/info', {
  fields: typed<{ fenxiao_order_id: string }>(),
  data: {
    ...noSettlement,
    order_no: '',
    sku_image: '',
    sku_name: '',
    price: '',
    num: 0,
    real_goods_money: '',
    commission_level: 0,
    commission: '',
  },
  needs: 'order_no',
})
