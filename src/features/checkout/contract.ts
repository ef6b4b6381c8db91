import { anything, asSent, optional, partOf, readAs } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'
import { noDestination } from '../address/contract.ts'
import { noCharges } from '../member/levels/contract.ts'
import { noGoods, noMedicine, noNamedGoods, noSaleControl } from '../goods/contract.ts'
import { noPickupStore } from '../stores/contract.ts'
import { noSystemForm, type FormItem } from './orderForm/contract.ts'

/** A way to get the goods: "store" for pickup, "local" for delivery by the shop itself, any other by express. */
export type ExpressType = typeof noExpressType
const noExpressType = {
  name: '',
  title: '',
  /** For pickup: the stores to choose from, and the store chosen in the app if the order can be picked up there. */
  store_list: optional([noPickupStore]),
  store_id: 0,
}

/** The days and hours of local delivery. */
export type LocalDeliveryRule = typeof noLocalDeliveryRule
const noLocalDeliveryRule = {
  /** Whether the shop has set delivery hours. */
  time_is_open: false,
  /** 0: at any time of the day. */
  time_type: 0,
  /** The weekdays, "0" for Sunday; none for all. */
  time_week: [''],
  /** Seconds from midnight; equal ones mean all day. */
  start_time: 0,
  end_time: 0,
}

const noLocalConfig = { info: optional(noLocalDeliveryRule) }

/** A coupon that can be used for the order. */
export type UsableCoupon = typeof noUsableCoupon
const noUsableCoupon = {
  coupon_id: 0,
  /** "discount" for a rate; "reward" and "divideticket" for an amount. */
  type: '',
  money: '',
  discount: '',
  /** The most that a rate can save; 0 for no limit. */
  discount_limit: '',
  /** The least order amount; 0 for none. */
  at_least: '',
  coupon_name: '',
  end_time: 0,
}

/** The promotions that apply to the whole order. */
export type OrderPromotion = typeof noOrderPromotion
const noOrderPromotion = {
  manjian: optional({
    manjian_info: optional({
      manjian_name: '',
      /** 0: the limits are amounts; otherwise numbers of pieces. */
      type: 0,
      /** The rules, in a list or a record. */
      rule: anything,
    }),
  }),
  /** No freight from this amount on. */
  freeshipping: optional({ price: '' }),
}

/** What can be added to a goods line at a price of its own. */
export type TradeUpGoods = typeof noTradeUpGoods
const noTradeUpGoods = {
  goods_id: 0,
  /** Offered from this quantity of the line on. */
  count: 0,
  /** How much of it is added, for `price` each and `goods_total` together. */
  num: 0,
  price: '',
  goods_total: '',
  sale_control: noSaleControl,
  goods: noNamedGoods,
}

const noTradeUp = {
  /** How many kinds may be chosen; 0 for no limit. */
  goods_range: 0,
  /** The least quantity of the line. */
  count: 0,
  getFreeGoods: [noTradeUpGoods],
}

/** A goods line of a checkout. */
export type PaymentGoods = typeof noPaymentGoods
const noPaymentGoods = {
  ...noMedicine,
  goods_id: 0,
  sku_id: 0,
  sku_name: '',
  sku_image: '',
  /** Paths, joined by ",". Some promotions have it in place of `sku_image`. */
  goods_image: '',
  num: 0,
  price: '',
  /** Above 0: at a special price. */
  is_discount: 0,
  discount_price: '',
  /** What it costs beyond the quantity at the special price. */
  original_price: '',
  /** The least quantity for the special price, and the most pieces that get it; 0 for no limit. */
  goods_min: 0,
  goods_limit: 0,
  promotion_info: noGoods.promotion_info,
  /** Above 0: the customer has used up the special price. */
  is_member_discount: 0,
  sku_spec_format: [{ spec_value_name: '' }],
  get_goods_free: optional(noTradeUp),
  promotion_label: '',
  bl_id: 0,
}

/** What an order consists of, in yuan. */
export const noOrderParts = {
  goods_money: '0',
  promotion_money: '0',
  coupon_money: '0',
  point_money: '0',
  delivery_money: '0',
  member_card_money: '0',
  /** The tax that an invoice adds. */
  invoice_money: '0',
  /** What is due later in a presale, where all other sums are about the deposit. */
  final_money: '0',
}

export const noOrderMoney = {
  ...noOrderParts,
  /** The whole sum. The balance pays `balance_money`, and the customer pays the rest, `pay_money`. */
  order_money: '0',
  balance_money: '0',
  pay_money: '',
}

const noPricedGoods = {
  goods_list: [noPaymentGoods],
  /** The coupons that can be used, the best one first. */
  coupon_list: [noUsableCoupon],
  promotion: noOrderPromotion,
  /** How many points may be used. */
  max_usable_point: 0,
  /** What it costs to send the invoice. */
  invoice_delivery_money: '0',
}

/** The invoices that the shop can give in a promotion. */
export type InvoiceOffer = typeof noInvoiceOffer
const noInvoiceOffer = {
  /** The kinds, joined by ",": 1 on paper, 2 by e-mail. */
  invoice_type: '',
  /** The contents that the customer can choose from, as in "商品明细". */
  invoice_content_array: [''],
  /** The tax in percent. */
  invoice_rate: '',
}

/** What the shop proposes for an order. */
export type OrderPaymentData = typeof noPaymentData
const noPaymentData = {
  ...noOrderMoney,
  /** The default address of the kind that the delivery needs. */
  member_address: optional(noDestination),
  shop_goods_list: {
    ...noPricedGoods,
    express_type: [noExpressType],
    local_config: noLocalConfig,
    invoice: optional(noInvoiceOffer),
  },
  /** Points exchanges have these here in place of `shop_goods_list`. */
  express_type: optional([noExpressType]),
  local_config: optional(noLocalConfig),
  member_account: { balance_total: '0', mobile: '' },
  /**
   * If this is above 0 and there is a text, the customer has to complete the address first. 1 leads back to the cart, other
   * values lead to the address's editor.
   */
  address_perfect: 0,
  address_perfect_text: '',
  /** Which receipts the shop gives: none, an ordinary invoice, a special one. */
  invoices: { invoice_status: false, invoice_status_two: false, invoice_status_three: false },
  /** A customer card that would pay off with this order. */
  recommend_member_card: optional({ level_name: '', discount_money: '0', charge_rule: noCharges }),
  /** 1: nothing to deliver. */
  is_virtual: 0,
  /** The shop's own questions. */
  system_form: optional(noSystemForm),
  /** Other than 0: a salesman orders for a customer. Only ordinary orders include it. */
  is_agent: asSent,
  /** The number of pieces. Presales have it in `num`. */
  goods_num: 0,
  num: 0,
  /** The least amount of an order. */
  min_buy_money: '0',
  /** The shop's time when it has proposed this, in seconds. */
  timestamp: 0,
}

/** What every checkout adds to its seed when it asks for a proposal. */
interface OrderPlace {
  latitude?: number
  longitude?: number
  /** The store that the customer has chosen in the app. */
  default_store_id?: number
}

/** The customer's choices. They are sent together with the seed and the place, and records among them as JSON. */
export interface OrderCreateData extends OrderPlace {
  /** Empty when the shop offers no delivery. `store_id` is 0 without a pickup store. */
  delivery: { delivery_type?: string; delivery_type_name?: string; store_id?: number }
  /** Empty when none can be used; `coupon_id` is 0 when the customer wants none. */
  coupon: { coupon_id?: number; coupon_money?: string }
  /** Whom to call about a pickup or about virtual goods. */
  member_address?: { mobile: string }
  /** The wished time of a local delivery, as in 09:05. */
  buyer_ask_delivery_time?: string
  buyer_message: string
  is_balance: number
  is_point: number
  pay_password: string

  /** 1: with an invoice, which the following fields describe. */
  is_invoice: number
  /** 1 on paper, 2 by e-mail. */
  invoice_type: number
  /** 1 for a person, 2 for a company, which has a number. */
  invoice_title_type: number
  is_tax_invoice: number
  invoice_title: string
  taxpayer_number?: string
  invoice_content?: string
  invoice_full_address?: string
  invoice_email?: string

  /** Only the ordinary checkout has these. `is_pay` 1: paid in the app when the order is created. */
  settle_type_id?: number
  is_pay?: number
  /** 1 none, 2 an ordinary invoice, 3 a special one. */
  receipt_type?: number
  is_open_card?: number
  /** "week", "month", "quarter" or "year". */
  member_card_unit?: string
}

/** Goes with the choices when the order is checked and created, not when it is calculated. */
export interface OrderSubmission extends OrderCreateData {
  /** The answered questions of the order form. */
  form_data?: { form_id: number; form_data: readonly FormItem[] }
  /** In the ordinary checkout: the ticked trade-up goods by the `goods_id` of their line. */
  freeGoodsMap?: Record<string, number[]>
}

/**
 * The endpoints of a checkout. Each kind of order has its own, with the same names, and sends its seed with each request. `terms`
 * are what only this kind's proposal has, such as the name of its promotion.
 */
export const orderEndpoints = <Seed extends object, Terms extends object>(
  prefix: string,
  { terms, isDeposit }: { seed: Seed | undefined; terms: Terms; isDeposit?: boolean },
) => ({
  payment: endpoint(`${prefix}/${isDeposit ? 'depositPayment' : 'payment'}`, {
    fields: typed<Seed & OrderPlace>(),
    data: { ...noPaymentData, ...terms },
    needs: 'pay_money',
  }),
  /** Answers with what the choices have changed. */
  calculate: endpoint(`${prefix}/${isDeposit ? 'depositCalculate' : 'calculate'}`, {
    fields: typed<Seed & OrderCreateData>(),
    data: partOf({
      ...noOrderMoney,
      member_address: optional(noDestination),
      shop_goods_list: partOf(noPricedGoods),
    }),
    needs: 'pay_money',
  }),
  create: orderCreation<Seed>(`${prefix}/${isDeposit ? 'depositCreate' : 'create'}`),
})

/** `data` is the trade number; in a refusal it may have an `error_code` as in `orderCheck`. */
export const orderCreation = <Seed extends object>(path: string) =>
  endpoint(path, {
    fields: typed<Seed & OrderSubmission>(),
    data: anything,
    changes: true,
  })

/**
 * Checks an order before it is created. In a refusal, `error_code` 10 or 12 asks for a different address; 1 and 11 are other
 * reasons.
 */
export const orderCheck = (path: string) =>
  endpoint(path, { fields: typed<OrderSubmission>(), data: { error_code: 0 } })

/** The reason for which the shop refuses an order; 0 when there is no special one. */
export const errorOf = (data: unknown) => readAs(data, { error_code: 0 }).error_code

/** Without `verify`, the shop only checks an order when it is created. */
export type OrderEndpoints<Terms extends object = object> = ReturnType<
  typeof orderEndpoints<object, Terms>
> & { verify?: ReturnType<typeof orderCheck> }

/** Orders a goods item, or lines of the cart by their ids, joined by ",". */
export const ordinaryOrder = {
  ...orderEndpoints('/api/ordercreate', {
    seed: typed<{ sku_id?: number; num?: number; cart_ids?: string }>(),
    terms: {},
  }),
  verify: orderCheck('/api/ordercreate/verifyarea'),
}

/** A way to settle an order. */
export type SettlementType = typeof noSettlementType
const noSettlementType = {
  id: 0,
  name: '',
  /** 1: paid in the app when the order is created. */
  is_pay: 0,
  /** Lines that the customer needs to know, such as the shop's bank account. */
  json_data: optional({} as Partial<Record<string, unknown>>),
}

/** The lines in `json_data`. Some may be empty, or `null`. */
export const linesOf = ({ json_data = {} }: Pick<SettlementType, 'json_data'>) =>
  Object.values(json_data)
    .map((line) => readAs(line, ''))
    .filter(Boolean)

export const settlementTypes = endpoint('/api/order/getSettlementType', {
  strict: true,
  data: [noSettlementType],
})
