import { assumedPaths } from '../../../assumed.ts'
import { anything, asSent, optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { noAttributes } from '../../goods/contract.ts'

interface LineField {
  order_goods_id: number | string
}

/** What a customer needs to ask for the refund of a line. If there are two types, the goods can also be sent back. */
export const refundData = endpoint('/api/orderrefund/refundData', {
  fields: typed<LineField & { type?: string }>(),
  data: {
    refund_type: [anything],
    refund_reason_type: [''],
    order_goods_info: {
      order_goods_id: 0,
      sku_name: '',
      sku_image: '',
      goods_attr: optional(noAttributes),
      price: '',
      /** What was paid for the line. */
      real_goods_money: '',
      num: 0,
    },
  },
})

/** How many units of which lines, as JSON of `{ order_goods_id, refund_num }[]`. */
interface RefundGoodsField {
  refund_goods: string
}
/** The money that the customer would get. */
export const calculateRefund = endpoint('/api/orderrefund/calculateRefund', {
  fields: typed<RefundGoodsField>(),
  data: '',
})
/** For a whole line, or for units of several lines. `refund_type`: 1 for the money alone, 2 when the goods go back. */
export const applyForRefund = endpoint('/api/orderrefund/refund', {
  fields: typed<
    Partial<LineField & RefundGoodsField> & {
      refund_type: number
      refund_reason: string
      refund_remark: string
    }
  >(),
})

/** The refund of a line. Times are in seconds. */
export type RefundRecord = typeof noRefund
const noRefund = {
  order_id: 0,
  order_goods_id: 0,
  order_no: '',
  sku_id: 0,
  sku_name: '',
  sku_image: '',
  goods_attr: optional(noAttributes),
  stock_name: '',
  stock: asSent,
  goods_stock: asSent,
  unit: '',
  business_scope_name: '',
  price: '',
  /** How many were bought. */
  num: 0,
  /** How many go back; 0 for all. */
  refund_num: 0,
  /** 1 asked for, 4 the goods may come back, 5 they are on their way, 3 refunded, -1 refused or withdrawn. */
  refund_status: 0,
  refund_status_name: '',
  refund_type: 0,
  /** The money goes back 1 as it was paid, 2 outside the app, otherwise to the balance. */
  refund_money_type: 0,
  /** Why the customer has asked for it. The shop's reasons are in `refund_log_list`. */
  refund_reason: '',
  refund_remark: '',
  /** What was asked for, and what was paid back. */
  refund_apply_money: '',
  refund_real_money: '',
  refund_no: '',
  refund_action_time: 0,
  refund_time: 0,
  /** Points that came back. */
  use_point: 0,
  /** Where goods are sent back to. */
  shop_contacts: '',
  shop_mobile: '',
  shop_address: '',
  /** What the customer can do now. `event` is its code for `useRefundOperations`. */
  refund_action: [{ event: '', title: '' }],
  /** What both sides did; `action_way` 1 for the customer. */
  refund_log_list: [{ action_way: 0, action_time: 0, action: '', desc: '' }],
}

export const refundDetail = endpoint('/api/orderrefund/detail', {
  fields: typed<LineField>(),
  data: noRefund,
  needs: 'order_goods_id',
})
export const refundList = endpoint('/api/orderrefund/lists', {
  fields: typed<PageFields>(),
  data: pageOf(noRefund),
})
export const cancelRefund = endpoint(assumedPaths.cancelRefund, { fields: typed<LineField>() })
/** The customer has sent the goods back. */
export const returnGoods = endpoint('/api/orderrefund/delivery', {
  strict: true,
  fields: typed<
    LineField & { refund_delivery_name: string; refund_delivery_no: string; refund_delivery_remark: string }
  >(),
})
