import { asSent, optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { noGoodsRecord } from '../../goods/detailContract.ts'

/** A goods item that several customers buy together. */
export type GroupGoods = typeof noGroupGoods & {
  /** The group to join, from the address of the screen; 0 to start one. */
  group_id: number
}
export const noGroupGoods = {
  ...noGoodsRecord,
  /** The id for ordering this specification. */
  id: 0,
  pintuan_id: 0,
  /** The price when joining a group; `promotion_price` is the one for starting a group. */
  pintuan_price: '',
  /** How many make a group. */
  pintuan_num: 0,
  /** The most units in an order. */
  buy_num: 0,
  /** Units sold in groups, and how many groups have bought them. */
  order_num: 0,
  group_num: 0,
  /** The stock of all specifications together. */
  goods_stock: 0,
  /** 1: can also be bought alone, at the usual price. */
  is_single_buy: 0,
}

/** A group that still takes members. */
export type Group = typeof noGroup
const noGroup = {
  group_id: 0,
  /** The member who started it. */
  head_id: 0,
  headimg: '',
  nickname: '',
  pintuan_num: 0,
  pintuan_count: 0,
  /** In seconds. */
  end_time: 0,
}
export const groupLists = (path: string) =>
  endpoint(path, { fields: typed<{ goods_id: number }>(), data: optional([noGroup]) })

/** A group with its members, as they and their friends see it. */
export type FollowedGroup = typeof noFollowedGroup
const noFollowedGroup = {
  sku_name: '',
  sku_image: '',
  pintuan_num: 0,
  pintuan_count: 0,
  member_list: [{ member_id: 0, member_img: '' }],
}

/** A place in a group that the customer has bought. */
export type GroupOrder = typeof noGroupOrder
const noGroupOrder = {
  ...noFollowedGroup,
  id: 0,
  /** The id of the group purchase or group rebate. */
  pintuan_id: 0,
  order_id: 0,
  /** "store", "local" or "express"; empty for virtual goods. */
  delivery_type: asSent,
  pay_time: 0,
  order_money: '',
  /** 1 failed, 2 still taking members, 3 complete. In a complete group rebate, members who didn't get the goods have 1. */
  pintuan_status: 0,
  group_end_time: 0,
  /** What such members got instead: 1 or 2 money, 3 coupons, 4 points. */
  reward_type: 0,
  /** The record of the money or points, and that of the coupons. */
  m_related_id: 0,
  c_related_id: 0,
}

/** The group of a `GroupOrder`. */
const noOwnGroup = {
  ...noFollowedGroup,
  group_id: 0,
  pintuan_id: 0,
  /** How many groups have bought the goods. */
  group_num: 0,
  pintuan_price: '',
  discount_price: '',
  group_end_time: 0,
  head_id: 0,
  order_id: 0,
  order_type: 0,
}

/** A group to which a customer is invited. */
const noInvitation = {
  ...noFollowedGroup,
  pintuan_price: '',
  end_time: 0,
  /** It is the customer's own group. */
  is_self: false,
}

export const groupEndpoints = (addon: 'pintuan' | 'pinfan') => ({
  orders: endpoint(`/${addon}/api/order/page`, {
    fields: typed<PageFields & { pintuan_status: number }>(),
    data: pageOf(noGroupOrder),
  }),
  /** `id` is that of the `GroupOrder`. */
  ownGroup: endpoint(`/${addon}/api/order/detail`, {
    fields: typed<{ id: number | string }>(),
    data: noOwnGroup,
    needs: 'group_id',
  }),
  invitation: endpoint(`/${addon}/api/${addon}group/info`, {
    fields: typed<{ group_id: number | string }>(),
    data: noInvitation,
    needs: 'pintuan_num',
  }),
})
