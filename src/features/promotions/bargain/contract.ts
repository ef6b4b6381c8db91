import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderCheck, orderEndpoints } from '../../checkout/contract.ts'
import { noGoodsRecord, promotionInfo } from '../../goods/detailContract.ts'
import { detailOf, noPromotionGoods } from '../contract.ts'

/** Friends cut the price, down to `floor_price`. */
export type BargainGoods = typeof noBargainGoods
const noBargainGoods = {
  ...noPromotionGoods,
  bargain_id: 0,
  floor_price: '',
  sale_num: 0,
  /** Pieces left. */
  bargain_stock: 0,
}
export const bargainPage = endpoint('/bargain/api/goods/page', {
  fields: typed<PageFields & { id_arr?: string; is_exclude_bargaining?: number }>(),
  data: pageOf(noBargainGoods),
})

/** A bargain that a customer has started. */
export type BargainLaunch = typeof noBargainLaunch
export const noBargainLaunch = {
  launch_id: 0,
  /** The member who started it. */
  member_id: 0,
  headimg: '',
  nickname: '',
  sku_image: '',
  sku_name: '',
  /** The price at the start, the lowest one possible, and the present one. */
  price: '',
  floor_price: '',
  curr_price: '',
  /** How many have cut the price. */
  curr_num: 0,
  /** Pieces left. */
  bargain_stock: 0,
  start_time: 0,
  end_time: 0,
  /** 0: it runs, 1: it has succeeded, 2: it has failed. */
  status: 0,
  /** 1: there are still bargains for these goods. */
  bargain_status: 0,
  /** 0: the goods can be bought while the bargain runs, at the price reached so far. */
  buy_type: 0,
  /** The order that bought the goods; 0 before. */
  order_id: 0,
  /** The user started it. */
  self: false,
  /** The user has already cut the price. */
  cut: false,
}
export const bargainLaunch = endpoint('/bargain/api/bargain/info', {
  strict: true,
  fields: typed<{ id: number | string }>(),
  data: noBargainLaunch,
  needs: 'launch_id',
})

export type BargainCut = typeof noBargainCut
const noBargainCut = { member_id: 0, headimg: '', nickname: '', money: '' }
export const bargainCuts = endpoint('/bargain/api/bargain/record', {
  fields: typed<PageFields & { id: number | string }>(),
  data: pageOf(noBargainCut),
})

/** Takes something off the price, once for each friend. */
export const cutBargain = endpoint('/bargain/api/bargain/bargain', {
  strict: true,
  fields: typed<{ id: number }>(),
  data: { bargain_money: '' },
})

/** The customer's own bargains, by their `status` or "all". */
export type OwnBargain = typeof noOwnBargain
const noOwnBargain = { ...noBargainLaunch, bargain_record: [{ headimg: '' }] }
export const ownBargains = endpoint('/bargain/api/bargain/launchPage', {
  fields: typed<PageFields & { status: number | 'all' }>(),
  data: pageOf(noOwnBargain),
  unsure: [
    'member_id',
    'nickname',
    'floor_price',
    'curr_num',
    'bargain_stock',
    'bargain_status',
    'buy_type',
    'self',
  ],
})

/** The customer's own bargains that are running. */
export const runningBargains = endpoint('/bargain/api/goods/bargainingList', { data: [{ launch_id: 0 }] })

/** Buys at the price that a started bargain has reached. */
export const bargainOrder = {
  ...orderEndpoints('/bargain/api/ordercreate', { seed: typed<{ launch_id: number }>(), terms: {} }),
  verify: orderCheck('/bargain/api/ordercreate/verifyareaorstock'),
}

export type BargainDetail = typeof noBargainDetail
const noBargainDetail = {
  ...noGoodsRecord,
  /** The id for starting a bargain for this specification. */
  id: 0,
  bargain_id: 0,
  floor_price: '',
  bargain_stock: 0,
  /** The customer's own bargain for this goods item, while it runs. */
  launch_info: optional({ launch_id: 0 }),
}
export const bargainDetail = detailOf(
  '/bargain/api/goods/detail',
  noBargainDetail,
  typed<{ bargain_id: number | string }>(),
)
export const bargainInfo = promotionInfo(
  '/bargain/api/goods/info',
  noBargainDetail,
  typed<{ bargain_id: number; sku_id: number }>(),
)

/** Starts a bargain; `data` is its id. */
export const launchBargain = endpoint('/bargain/api/bargain/launch', {
  strict: true,
  changes: true,
  fields: typed<{ id: number }>(),
  data: 0,
})
