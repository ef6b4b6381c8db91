import { anything, asSent, optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** What the customer may do with a goods item, as the shop has decided it. */
export type SaleControlRight = typeof noSaleControl
export const noSaleControl = {
  /** May see the price. */
  view_price: false,
  /** May buy. */
  is_member_by: false,
  /** Shown instead of the price or the buy button. */
  not_buy_msg: '',
  /** When set, buying opens a prompt for qualifications with this title and text. */
  popup_type: false,
  popup_title: '',
  popup_desc: '',
}

/** What describes a medicine. */
export type GoodsAttributes = typeof noAttributes
export const noAttributes = {
  attr_specs: '',
  attr_place: '',
  attr_validity: '',
  attr_goods_attr: '',
  attr_production_date: '',
  attr_factory: '',
  /** The national medicine code. */
  attr_country_code: '',
}

/** The fields by which `ctrl-show-text` describes a medicine. Any goods record, order line or cart line has them. */
export type MedicineRecord = typeof noMedicine
export const noMedicine = {
  /** 0 for a Western medicine, 1 for a Chinese one. The last of these three that is given applies. */
  is_medicinal: asSent,
  goods: optional({ is_medicinal: asSent }),
  is_chinese_medicine: asSent,
  /** The first of these three that is given applies. */
  attr: optional(noAttributes),
  goods_attr: optional(noAttributes),
  goods_attr_format: anything,
  /** The first of these three that is given applies. */
  stock_name: '',
  stock: asSent,
  goods_stock: asSent,
  unit: '',
  num: asSent,
  goods_erp_spid: '',
  tax_rate: '',
  total_order_count: 0,
  total_order_money: 0,
}

/** A goods item inside the record of a package, a trade-up or a tie-in. */
export const noNamedGoods = { ...noMedicine, goods_name: '', goods_image: '' }

/** A step of a trade-up: buy `mainRang`, get `rang` more for `rangPrice` each. */
const noTradeUpStep = { mainRang: 0, rang: 0, rangPrice: '', unit: '' }

/** An offer of a trade-up: buy `count` of the main goods, get `num` of these for `price` each. */
export type TradeUpOffer = typeof noTradeUpOffer
const noTradeUpOffer = {
  goods_id: 0,
  sku_name: '',
  unit: '',
  count: 0,
  num: 0,
  price: '',
  /** At most this many; 0 for no limit. */
  limit: 0,
  /** For stepped offers. */
  ladder_json: [noTradeUpStep],
  goods: noNamedGoods,
}

const noTradeUp = {
  /** Above 0: the offers are stepped by quantity. */
  is_ladder: 0,
  /** How many kinds may be chosen; 0 for no limit. */
  goods_range: 0,
  getFreeGoods: [noTradeUpOffer],
}

/** The promotion that the goods take part in. */
const noPromotionInfo = {
  /** The least quantity at the promotion's price, and the greatest; 0 for no limit. */
  goods_min: 0,
  goods_limit: 0,
  /** The price applies to whole multiples of this quantity. */
  num_multiple: asSent,
  /** The range of the wholesale prices. */
  min_price: '',
  max_price: '',
  /** The wholesale prices. Each applies from `num` units on, and to at most `limit_num` of them; 0 for no limit. */
  price_json: [{ price: '', num: 0, limit_num: 0 }],
}

/** Colours of the goods tags, as in `seckill_background_color` and `seckill_font_color`. */
const noTagColours: Partial<Record<string, string>> = {}

/**
 * A goods item in one of its specifications, as lists, details, carts and promotions send it. Each fills in its own
 * fields. Amounts are in yuan.
 */
export type GoodsSku = typeof noGoods
export const noGoods = {
  ...noMedicine,
  stock: 0,
  num: 0,
  sku_id: 0,
  goods_id: 0,
  goods_name: '',
  sku_name: '',
  /** A path, or several joined by ",". */
  sku_image: '',
  goods_image: '',

  price: '',
  /** The price in the goods' own promotion. */
  discount_price: '',
  /** The range of the wholesale prices, where there is no `promotion_info`. */
  min_price: '',
  max_price: '',
  member_price: '',
  market_price: '',
  /** The price after the customer's coupons, if it is known. */
  coupon_price: '',
  /** 0: takes no part in coupons. */
  join_coupon: asSent,
  seckill_price: '',
  promotion_price: '',

  /** "seckill", "discount" or "wholesale". */
  promotion_label: '',
  promotion_info: optional(noPromotionInfo),
  promotion_color: optional(noTagColours),
  /** 1 a discount for a limited time, "presale", or 0. */
  promotion_type: '',
  is_getfree: false,
  get_free_goods: optional(noTradeUp),
  /** Even with the id 0, the goods have wholesale prices. */
  wholesale_goods_id: asSent,
  /** The combination package that the goods are part of. */
  bl_id: 0,

  /** 1: limited, by `limit_type` 1 for each order or 2 for each customer. */
  is_limit: 0,
  limit_type: 0,
  max_buy: 0,
  /** The least quantity, and the step. */
  min_buy: 0,
  purchased_num: 0,
  goods_min: asSent,
  goods_limit: 0,
  sale_control: optional(noSaleControl),

  /** 1 new, 2 choice, 3 recommended. */
  recommend_way: 0,
  /** Groups that the shop's staff put the goods in. */
  goods_label: [{ label_name: '', label_color: '', font_color: '' }],
  is_jc: 0,
  traceability_code: 0,

  /** For salesmen: their level from 1 to 3, and what they earn. */
  salesman_level: 0,
  salesman_commission: [{ promotion_type: 0, salesman_commission: '' }],
}

/** A specification value; its `sku_id` is the item that it leads to. */
export type SpecificationValue = typeof noSpecificationValue
const noSpecificationValue = {
  spec_id: '',
  sku_id: 0,
  spec_value_name: '',
  image: '',
  selected: false,
  disabled: false,
}

/** The specifications from which a customer can choose. */
export type Specifications = typeof noSpecifications
export const noSpecifications = {
  goods_spec_format: optional([{ spec_name: '', value: [noSpecificationValue] }]),
}

/** The fields of a goods list. Those that aren't chosen are sent empty. */
export interface GoodsFilter extends PageFields {
  keyword: string
  category_id: number | string
  min_price: string
  max_price: string
  is_free_shipping: number
  is_ifstock: number
  /** The field to sort by, and "asc" or "desc". */
  order: string
  sort: string
  /** Goods that this coupon type applies to. */
  coupon: number | string
  goods_id_arr: number | string
  labelsId: number | string
  dosagesname: string
  brand_id: number | string
  /** "seckill", "getfree", "discount" or "wholesale". */
  activity_type: string
  controlSales_id?: string
}

export type GoodsRow = typeof noGoodsRow
export const noGoodsRow = { ...noGoods, ...noSpecifications, introduction: '' }
export const goodsPage = endpoint('/api/goodssku/page', {
  fields: typed<Partial<GoodsFilter>>(),
  data: pageOf(noGoodsRow),
})

export const recommendedGoods = endpoint('/api/goodssku/recommend', {
  fields: typed<PageFields>(),
  data: pageOf(noGoods),
  unsure: ['sku_name', 'recommend_way'],
})

/** The fields of the goods list with sales figures. Those that aren't chosen are sent empty. */
export interface VarietyFilter extends PageFields {
  goods_name: string
  /** "1" in stock, "2" not. */
  is_ifstock: string
  category_id: number | string
  label_id: number | string
  brand_id: number | string
  min_price: string
  max_price: string
  min_money: string
  max_money: string
  min_count: string
  max_count: string
  /** The first and last day of the orders that are counted. */
  start_time: string
  end_time: string
  /** The customer whose orders are counted. */
  member_id: number | string
  controlSales_id?: string
}

/** For the shop's national agent: all goods with their sales. `total` is the number of all rows. */
export const varietyPage = endpoint('/api/goodssku/goodsBreedPage', {
  anyCode: true,
  fields: typed<VarietyFilter>(),
  data: optional([{ ...noGoods, extension_data: optional(noAttributes) }]),
  extra: { total: 0 },
})

export type ComponentGoods = typeof noComponentGoods
export const noComponentGoods = { ...noGoods, sale_num: asSent, is_free_shipping: asSent }

/**
 * Goods for a part of a composed screen: with a label, of a category, or chosen ones by their ids. Those of the zone
 * `sale_control` come all at once.
 */
export const componentGoods = endpoint('/api/goodssku/pagecomponents', {
  strict: true,
  needs: true,
  fields: typed<
    Partial<GoodsFilter> & {
      label_id?: string
      category_level?: number
      sale_control?: string
    }
  >(),
  data: pageOf(noComponentGoods),
  unsure: ['sale_num', 'is_free_shipping'],
})
