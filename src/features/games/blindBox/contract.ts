import { anything, isRecord, optional, readAs } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderCreation } from '../../checkout/contract.ts'

/** What a blind box held. */
export type BlindBoxPrize = typeof noBlindBoxPrize
const noBlindBoxPrize = {
  sku_id: 0,
  sku_name: '',
  sku_image: '',
  price: '',
  blindbox_id: 0,
  blindbox_goods_id: 0,
  /** In seconds. */
  end_time: 0,
  /** 1: nothing to deliver. */
  is_virtual: 0,
}

/** The prize of a box that was paid for with this trade number. */
export const boxDetail = endpoint('/blindbox/api/order/boxDetail', {
  fields: typed<{ out_trade_no: string }>(),
  data: noBlindBoxPrize,
  needs: 'sku_id',
})

/** Sends the prize. `data` is the id of the order. The proposal and its sums come from an ordinary order's endpoints. */
export const prizeOrder = orderCreation<{ blindbox_goods_id: number; out_trade_no: string; sku_id: number }>(
  '/blindbox/api/order/create',
)

/** What every list of blind boxes shows. */
const noActivity = { blindbox_id: 0, blindbox_name: '', blindbox_images: '' }

export type PrizeGoods = typeof noPrizeGoods
const noPrizeGoods = { sku_id: 0, goods_name: '', goods_image: '', price: '' }

export type BlindBoxInfo = typeof noInfo
const noInfo = {
  ...noActivity,
  price: '',
  /** The price for new customers, who have 0 as `is_new`. It is 0 when they pay the usual price. */
  new_price: '',
  is_new: 1,
  /** 1: the balance may pay. */
  is_balance: 0,
  /** How many boxes are left. */
  blindbox_inventory: 0,
  /** In seconds. */
  start_time: 0,
  end_time: 0,
  remark: '',
  /** See `prizeGoodsOf`. */
  goods_list: anything,
  member_info: optional({ balance_total: '0' }),
}

/** What can be in the boxes: the shop sends a list, or a record with names that mean nothing. */
export function prizeGoodsOf({ goods_list }: Pick<BlindBoxInfo, 'goods_list'>) {
  const goods = readAs(goods_list, [noPrizeGoods])
  return goods.length || !isRecord(goods_list) ? goods : readAs(Object.values(goods_list), [noPrizeGoods])
}

export const blindBoxInfo = endpoint('/blindbox/api/goods/info', {
  fields: typed<PageFields & { blindbox_id: number }>(),
  data: optional(noInfo),
})

/** `status`: 0 for sale, 1 sold. */
export type BlindBoxCell = typeof noBox
const noBox = { id: 0, status: 0 }

/** Each page is a group of boxes that are shown together. */
export const blindBoxPage = endpoint('/blindbox/api/goods/boxPage', {
  fields: typed<{ blindbox_id: number; page: number }>(),
  data: pageOf(noBox),
})

/** Buys a box, which can be done once. `data` is the trade number. In a refusal, `error_code` 10 or 12 asks for an address. */
export const createBoxOrder = endpoint('/blindbox/api/order/createOrder', {
  fields: typed<{
    blindbox_id: number
    blindbox_goods_id: number
    is_balance: number
    price: string
  }>(),
  data: anything,
})

export const blindBoxCategories = endpoint('/blindbox/api/goods/categoryList', {
  data: [{ category_id: 0, category_name: '' }],
})

export const blindBoxes = endpoint('/blindbox/api/goods/page', {
  fields: typed<PageFields & { category_id: number }>(),
  data: pageOf({ ...noActivity, price: '' }),
})

export type BoxCounts = typeof noCounts
const noCounts = {
  ...noActivity,
  /** 1 running, 2 ended, -1 closed. */
  blindbox_status: 0,
  /** The boxes in all, those that are left, and those that the customer has opened. */
  blindbox_count: 0,
  blindbox_inventory: 0,
  buy_num: 0,
}

/** `status`: "" for all. */
export const myBlindBoxes = endpoint('/blindbox/api/Blindbox/myBlindbox', {
  fields: typed<PageFields & { status: string }>(),
  data: pageOf({ ...noCounts, end_time: 0 }),
})

export const myBlindBox = endpoint('/blindbox/api/Blindbox/blindboxInfo', {
  fields: typed<{ blindbox_id: number }>(),
  data: noCounts,
})

/** `diff`: "1" for the customer's own prizes, "2" for those of everybody. */
export const boxPrizes = endpoint('/blindbox/api/Blindbox/box', {
  fields: typed<PageFields & { blindbox_id: number; diff: string }>(),
  data: pageOf({
    blindbox_goods_id: 0,
    out_trade_no: '',
    sku_image: '',
    sku_name: '',
    create_time: 0,
    /** 0 not sent yet, 1 sent with the order `order_id`. */
    is_dispatch: -1,
    order_id: 0,
    headimg: '',
    nickname: '',
  }),
})
