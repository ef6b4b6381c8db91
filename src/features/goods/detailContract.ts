import { anything, asSent, optional, partOf } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'
import { noAttributes, noGoods, noGoodsRow, noNamedGoods, noSaleControl } from './contract.ts'

/** What must be bought together with a goods item. The line with `pid` 0 is the item itself. */
const noTieIn = {
  main_goods: { count: 0 },
  bundleSaleGoods: [{ pid: 0, count: 0, goods: noNamedGoods }],
}

/** A goods item as its own screen shows it. */
export type GoodsRecord = typeof noGoodsRecord
export const noGoodsRecord = {
  ...noGoodsRow,
  sku_spec_format: optional([{ spec_name: '', spec_value_name: '' }]),
  sku_images: '',
  video_url: '',
  /** The end of the discount or presale, in seconds. */
  end_time: 0,
  presale_id: 0,
  /** 1: on sale. */
  goods_state: 1,
  /** Whether the customer has used the discount; absent for a visitor. */
  is_member_discount: asSent,
  is_in_business_scope: 1,
  /** 1: nothing to deliver. */
  is_virtual: 0,
  is_free_shipping: 0,
  bundle_goods: optional(noTieIn),
  /** The main goods, if this item is only sold together with them. */
  is_commodity: optional({ mainGoods: { sku_id: 0 } }),
  sale_num: 0,
  /** The promotions of the goods. Only a bargain and a discount have an id here. */
  goods_promotion: [{ bargain_id: 0, discount_id: 0 }],
  goods_attr_format: [{ attr_id: '', attr_name: '', attr_value_id: '', attr_value_name: '' }],
  goods_attr_show: [{ name: '', value: '' }],
  goods_service: [{ service_name: '', desc: '' }],
  /** HTML. */
  goods_content: '',
  /** The category and code of the medical insurance. */
  yibao_type: '',
  yibao_no: '',
  /** A community to join; `qr_state` 1: shown. */
  qr_data: optional({ qr_state: 0, qr_name: '', community_describe: '', qr_img: '' }),
  /** The number of evaluations. */
  evaluate: 0,
  /** Related goods. */
  goods_relation: [noGoods],
}

export const goodsDetail = endpoint('/api/goodssku/detail', {
  fields: typed<{ sku_id: number | string }>(),
  data: optional({
    goods_sku_detail: optional(noGoodsRecord),
    promotion_label: '',
    promotion_info: noGoods.promotion_info,
    promotion_color: noGoods.promotion_color,
    goods_relation: noGoodsRecord.goods_relation,
  }),
})

/** A different specification of the goods item on the screen. Its promotion only comes with `goodsDetail`. */
export const goodsInfo = endpoint('/api/goodssku/info', {
  fields: typed<{ sku_id: number | string }>(),
  data: partOf(noGoodsRecord),
  unsure: ['recommend_way', 'sale_num'],
})

/**
 * A different specification of goods in a promotion; `sku` is the example of their record. Flash sales and topics send
 * the record in `goods_sku_detail`. With `type` "again" the shop asks to load `sku_id` instead.
 */
export const promotionInfo = <Fields extends object, Sku extends object>(
  path: string,
  sku: Sku,
  fields: Fields | undefined,
) => endpoint(path, { fields, data: partOf({ ...sku, type: asSent, goods_sku_detail: partOf(sku) }) })

/** A goods item whose specification is chosen on a category screen. Absent when the shop no longer has it. */
export const goodsForCategory = endpoint('/api/goodssku/getInfoForCategory', {
  fields: typed<{ sku_id: number }>(),
  data: optional(noGoodsRecord),
})

/** HTML; `is_display` 1: shown. */
export const afterSaleText = endpoint('/api/goods/aftersale', {
  strict: true,
  data: optional({ is_display: 0, content: '' }),
})

/** Counts a visit. */
export const countClick = endpoint('/api/goods/modifyclicks', { fields: typed<{ sku_id: number }>() })
export const addFootprint = endpoint('/api/goodsbrowse/add', {
  fields: typed<{ goods_id: number; sku_id: number }>(),
})

/** A customer card that would make these goods cheaper. */
export const recommendedCard = endpoint('/supermember/api/membercard/recommendcard', {
  strict: true,
  fields: typed<{ sku_id: number }>(),
  data: optional({ level_name: '', member_price: '' }),
})

/** What a distributor earns with these goods. */
export const distributionDetail = endpoint('/fenxiao/api/goods/detail', {
  strict: true,
  fields: typed<{ sku_id: number | string }>(),
  data: optional({ words_account: '', commission_money: '', is_commission_money: 0 }),
})

/** A rule of a full reduction: what an order from `limit` on brings. */
export const noReductionRule = {
  limit: '',
  discount_money: '',
  discount_ratio: '',
  point: '',
  coupon: anything,
  coupon_data: [{ type: '', money: '', discount: '' }],
  coupon_num: [0],
  free_shipping: 0,
}
export type FullReduction = typeof noFullReduction
const noFullReduction = {
  /** 0: thresholds are amounts; otherwise they are quantities. */
  type: 0,
  manjian_name: '',
  rule_json: [noReductionRule],
}
export const fullReduction = endpoint('/manjian/api/manjian/info', {
  fields: typed<{ goods_id: number }>(),
  data: optional(noFullReduction),
})

/** What a combination package costs, and who may buy it. */
export type BundlingTerms = typeof noBundlingTerms
export const noBundlingTerms = {
  bl_id: 0,
  bl_name: '',
  bl_price: '',
  /** What its goods cost by themselves. */
  goods_money: '',
  stock: 0,
  sale_control: optional(noSaleControl),
}

export type Bundling = typeof noBundling
const noBundling = {
  ...noBundlingTerms,
  bundling_goods: [
    {
      sku_id: 0,
      sku_name: '',
      sku_image: '',
      promotion_image: '',
      promotion_price: '',
      price: '',
      num: 0,
      unit: '',
      attr: noAttributes,
      sale_control: optional(noSaleControl),
    },
  ],
}
export const bundlings = endpoint('/bundling/api/bundling/lists', {
  fields: typed<{ sku_id: number }>(),
  data: [noBundling],
})
