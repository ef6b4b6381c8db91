import { anything, asSent, optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'
import { noMedicine } from '../goods/contract.ts'

/** A line of an order. */
export type OrderGoods = typeof noOrderGoods
export const noOrderGoods = {
  ...noMedicine,
  order_goods_id: 0,
  goods_id: 0,
  sku_id: 0,
  sku_name: '',
  goods_name: '',
  /** 2 for virtual goods with a verification code. */
  goods_class: 0,
  sku_image: '',
  sku_spec_format: [{ spec_value_name: '' }],
  num: 0,
  /** What a unit cost, and what it costs without the promotion. */
  price: '',
  original_price: '',
  /** What was paid for all units. */
  real_goods_money: '',
  /** How many units were sold at `price`, in a flash sale, at a discount or wholesale. */
  discount_goods_limit: 0,
  promotion_type_name: '',
  /** "wholesale" for a wholesale line. */
  promotion_label: '',
  /** 0: no refund was asked for, -1: the request was refused or withdrawn. For other values, see `RefundRecord`. */
  refund_status: 0,
}

/** Something that can be done with an order now. `action` is its code for `useOrderOperations`. */
export type OrderAction = typeof noOrderAction
const noOrderAction = { action: '', title: '' }

/** An order, with amounts as they are shown and times in seconds. Its lists and details all have this form. */
export type Order = typeof noOrder
export const noOrder = {
  order_id: 0,
  order_no: '',
  out_trade_no: '',
  /** 2 pickup, 3 local delivery, 4 virtual goods, otherwise express. */
  order_type: 1,
  /** Of virtual goods: 2 with a verification code, 3 cards. */
  goods_class: 0,
  goods_num: 0,
  create_time: 0,
  pay_time: 0,
  /** 0 while it isn't closed. */
  close_time: 0,
  /** 0 unpaid, 1 paid, 3 shipped, 10 completed, -1 closed; 2 is waiting for pickup. */
  order_status: NaN,
  order_status_name: '',
  /** The picture for the status. */
  order_status_action: { icon: '' },
  action: [noOrderAction],
  /** Seconds after which an unpaid order closes. Only in details; lists have it next to their rows. */
  auto_close: 0,

  /** Positive once it is paid. */
  pay_status: 0,
  /** "POINT": paid with points, and not refunded. */
  pay_type: '',
  pay_type_name: '',
  /** As it was sent: one rule treats 19 and "19" differently, see `actionsOf`. */
  settle_type_id: asSent,
  settle_type_name: '',
  /** `is_pay` 0: paid outside the app. */
  settle_type: optional({ is_pay: NaN }),
  /** 1: the settlement type is shown. */
  is_fenxiao: 0,
  /** Paths in a list or joined by ",". `vouchersOf` reads them. */
  voucher_img: anything,
  /** The invoice clerk. */
  employeename: '',
  /** The customer's id in the ERP system, and the customer's name. For those who serve the customer. */
  erp_uid: '',
  nickname: '',

  pay_money: '',
  goods_money: '',
  delivery_money: '',
  member_card_money: '',
  invoice_money: '',
  invoice_delivery_money: '',
  /** In per cent. */
  invoice_rate: '',
  /** Negative when the shop has lowered the price. */
  adjust_money: '',
  promotion_money: '',
  coupon_money: '',
  balance_money: '',
  point_money: '',

  /** "presale" for a presale, with the day on which it will be shipped. */
  promotion_type: '',
  promotion_type_name: '',
  predict_delivery_time: 0,

  name: '',
  mobile: '',
  full_address: '',
  address: '',
  delivery_type_name: '',
  buyer_message: '',
  /** Local delivery: when the customer wants it, and who brings it. */
  buyer_ask_delivery_time: 0,
  package_list: optional({ deliverer: '', deliverer_mobile: '' }),
  /** Pickup: where, and the code with the path of its picture. */
  delivery_store_id: 0,
  delivery_store_name: '',
  delivery_store_info: optional({ store_image: '', full_address: '', open_date: '' }),
  delivery_code: '',
  pickup: '',

  /** Positive when there is an invoice. */
  is_invoice: 0,
  /** 1 on paper, otherwise electronic. */
  invoice_type: 0,
  /** 1 for a person, otherwise for a company. */
  invoice_title_type: 0,
  invoice_title: '',
  invoice_content: '',
  invoice_full_address: '',
  invoice_email: '',
  /** The address of its picture. */
  invoice_image: '',

  /** Pickup and local delivery: whether there can be refunds. */
  is_enable_refund: false,
  /** 1: can be evaluated now. Then `evaluate_status` is 0 for the first time, and 1 for a follow-up. */
  is_evaluate: 0,
  evaluate_status: -1,

  /** Virtual goods: the verification code with the path of its picture. */
  virtual_code: '',
  virtualgoods: '',
  /** A record for goods with a code, a list for cards. */
  virtual_goods: anything,

  order_goods: [noOrderGoods],
}

/** The states by which orders are listed; "waitrate" for all completed ones. */
export const orderStates = ['all', 'waitpay', 'waitsend', 'waitconfirm', 'waitrate'] as const
export type OrderState = (typeof orderStates)[number]

/** Staff may ask for the orders of a customer. */
interface CustomerFields {
  member_id?: string
  salesman_id?: string
}

/** The fields of every request for a list of orders. `order_id`: only this order, unless 0. */
export interface OrderListFields extends PageFields {
  order_status: OrderState
  order_id: number | string
}
export const noOrderPage = { ...pageOf(noOrder), auto_close: 0 }

/** The dates are as in 2026-03-01 or empty. */
export const orderList = endpoint('/api/order/lists', {
  strict: true,
  needs: true,
  fields: typed<
    OrderListFields &
      CustomerFields & {
        keyword?: string
        start_time?: string
        end_time?: string
        /** The orders of this sales-control zone, for its manager. */
        sale_control_id?: string
      }
  >(),
  data: noOrderPage,
})
/** How many orders there are in each of the `orderStates`. */
export const orderCount = endpoint('/api/order/orderCount', {
  strict: true,
  fields: typed<CustomerFields & { keyword: string }>(),
  data: [0],
})

/** An order still belongs to its customer after a salesman has switched customers, so most of its endpoints are `own`. */
interface OrderField {
  order_id: number | string
}
export const orderDetail = endpoint('/api/order/detail', {
  own: true,
  fields: typed<OrderField>(),
  data: noOrder,
  needs: 'order_id',
})
export const closeOrder = endpoint('/api/order/close', {
  own: true,
  changes: true,
  fields: typed<OrderField>(),
})
export const takeDelivery = endpoint('/api/order/takedelivery', { own: true, fields: typed<OrderField>() })
/** One trade number for some orders, whose ids are joined by ",". */
export const payOrders = endpoint('/api/order/pay', {
  fields: typed<{ order_ids: string }>(),
  data: '',
})

/** An order that somebody else pays, and the trade number for that payment. */
export const agentDetail = endpoint('/api/order/agentDetail', {
  fields: typed<OrderField>(),
  data: noOrder,
  needs: 'order_id',
})
export const agentPay = endpoint('/api/order/agentPay', {
  fields: typed<{ order_ids: string; openid: string }>(),
  data: '',
})

/** Proves a payment outside the app with pictures, whose paths are joined by ",". */
export const uploadVoucher = endpoint('/api/order/uploadVoucher', {
  own: true,
  fields: typed<OrderField & { voucher_img: string }>(),
})

/** A parcel of an order. */
export type DeliveryPackage = typeof noPackage
const noPackage = {
  package_name: '',
  /** 1: sent by a carrier, who says where it is. */
  delivery_type: 0,
  express_company_name: '',
  express_company_image: '',
  delivery_no: '',
  /** What has happened, the oldest first, or the reason why nothing is known. */
  trace: { success: false, list: [{ remark: '', datetime: '' }], reason: '' },
}
export const orderPackages = endpoint('/api/order/package', {
  own: true,
  fields: typed<OrderField>(),
  data: [noPackage],
})

/** Puts an order's goods into the cart again. */
export const rebuyOrder = endpoint('/api/cart/rebuyOrder', { strict: true, fields: typed<OrderField>() })

/** A file about a goods item; `type` is its extension. */
export type GoodsDocument = typeof noDocument
const noDocument = { name: '', type: '', path: '' }

export const orderGoodsAnnex = endpoint('/api/order/orderGoodsAnnex', {
  fields: typed<{ goods_id: number | string }>(),
  extra: { product_data: [noDocument], inspection_data: [noDocument] },
})
