import { assumedPaths } from '../../../assumed.ts'
import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'
import { noGoodsRecord, promotionInfo } from '../../goods/detailContract.ts'
import { detailOf, goodsFields, noPromotionGoods } from '../contract.ts'

/** A deposit now, the rest later. */
export type PresaleGoods = typeof noPresaleGoods
export const noPresaleGoods = {
  ...noPromotionGoods,
  presale_id: 0,
  member_price: '',
  presale_deposit: '',
  /** What the deposit takes off the price. */
  presale_price: '',
}
export const presalePage = endpoint('/presale/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noPresaleGoods),
})

/** Pays the deposit. `pay_money` and the balance's part of the payment are for the deposit only. */
export const presaleOrder = orderEndpoints('/presale/api/ordercreate', {
  isDeposit: true,
  seed: typed<{ presale_id: number; sku_id: number; num: number }>(),
  terms: {
    /** On: the deposit isn't paid back, to which the customer has to agree. */
    promotion_presale_info: { is_deposit_back: false },
    /** The deposit for one piece, and what the customer agrees to. */
    presale_info: optional({ presale_deposit: '0', deposit_agreement: '' }),
    /** The deposit for all pieces, and what it takes off the price. */
    presale_deposit_money: '0',
    presale_money: '0',
  },
})

export type PresaleDetail = typeof noPresaleDetail
const noPresaleDetail = {
  ...noGoodsRecord,
  /** The most units for a customer; 0 for no limit. */
  presale_num: 0,
  presale_stock: 0,
  presale_deposit: '',
  /** What the deposit takes off the price. */
  presale_price: '',
  /** When the rest is to be paid, in seconds. */
  pay_start_time: 0,
  pay_end_time: 0,
  /** 0: the goods are sent at the time `deliver_time`; otherwise that many days after the payment of the rest. */
  deliver_type: 0,
  deliver_time: 0,
  /** How many the customer may still book. */
  buying_num: 0,
}
export const presaleDetail = detailOf(
  '/presale/api/goods/detail',
  noPresaleDetail,
  typed<{ id: number | string; sku_id: number | string }>(),
)
export const presaleInfo = promotionInfo(
  '/presale/api/goods/info',
  noPresaleDetail,
  typed<{ id: number; sku_id: number }>(),
)

/**
 * Goods that were booked, with the payments of the deposit and of the rest. Amounts are as they are shown. Times are in
 * seconds, and 0 for what hasn't happened yet.
 */
export type PresaleOrder = typeof noPresaleOrder
export const noPresaleOrder = {
  id: 0,
  order_no: '',
  /** 0 waits for the deposit, 1 for the rest, 2 is completed, -1 closed. NaN, which is none of these, if the shop sends none. */
  order_status: NaN,
  order_status_name: '',
  /** 1: the customer has asked for the deposit back, and waits for it. 0: no request. -1: the request was refused. */
  refund_status: 0,
  /** 1: the deposit isn't paid back. */
  is_deposit_back: 0,
  presale_id: 0,
  sku_id: 0,
  sku_name: '',
  sku_image: '',
  price: '',
  num: 0,
  /** What can be done with the order now. `action` is the code for `usePresaleOperations`. */
  action: [{ action: '', title: '' }],

  create_time: 0,
  close_time: 0,
  pay_deposit_time: 0,
  pay_final_time: 0,
  /** When the rest can be paid. */
  pay_start_time: 0,
  pay_end_time: 0,
  /** The trade number of the rest, once its payment has begun. */
  final_out_trade_no: '',

  /** The deposit, what it takes off the price, and the rest. */
  presale_deposit_money: '0.00',
  presale_money: '0.00',
  final_money: '0.00',
  /** What the balance has paid of both. */
  balance_deposit_money: '0.00',
  balance_final_money: '0.00',

  goods_money: '0.00',
  delivery_money: '0.00',
  invoice_money: '0.00',
  /** In per cent. */
  invoice_rate: '',
  invoice_delivery_money: '0.00',
  promotion_money: '0.00',
  coupon_money: '0.00',
  point_money: '0.00',
  order_money: '0.00',

  deposit_pay_type_name: '',
  final_pay_type_name: '',
  delivery_type_name: '',
  buyer_message: '',
}

export const presaleOrderPage = endpoint('/presale/api/order/page', {
  /** `order_status` is empty for all. */
  fields: typed<PageFields & { order_status: number | '' }>(),
  data: pageOf(noPresaleOrder),
})

interface PresaleOrderField {
  order_id: number | string
}
const forOrder = { fields: typed<PresaleOrderField>() }

export const presaleOrderDetail = endpoint('/presale/api/order/detail', {
  ...forOrder,
  data: noPresaleOrder,
  needs: 'id',
})
export const closePresaleOrder = endpoint(assumedPaths.closePresaleOrder, { ...forOrder, changes: true })
export const deletePresaleOrder = endpoint(assumedPaths.deletePresaleOrder, forOrder)
/** Asks for the deposit back. */
export const refundPresaleDeposit = endpoint(assumedPaths.refundPresaleDeposit, forOrder)

/** Begins a payment, or goes on with it. Answers with its trade number. */
export const payPresaleDeposit = endpoint(assumedPaths.payPresaleDeposit, {
  ...forOrder,
  data: '',
})
export const payPresaleFinal = endpoint(assumedPaths.payPresaleFinal, {
  fields: typed<PresaleOrderField & { is_balance: 0 | 1 }>(),
  data: '',
})
