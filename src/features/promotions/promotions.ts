/*
 * Describes each kind of promotion in one shape, so that shared screens can load, list, open and
 * price its goods without knowing the kind. A screen asks `goodsPage` for the goods, then uses
 * `price` for the text and `detailRoute` with `detailQuery` for the way to the details. The kinds
 * differ mainly in the names of their ids and in how they find the price.
 */
import { priceAuth } from '@/features/goods/salesControl'
import type { Parameters } from '@/platform/screens'
import type { Endpoint, PageFields } from '@/services/endpoint'
import { toCents } from '@/services/money'
import type { Route } from '@/services/routeTable'
import {
  bargainPage,
  groupbuyPage,
  pinfanPage,
  pintuanPage,
  presalePage,
  type BargainGoods,
  type GroupbuyGoods,
  type PinfanGoods,
  type PintuanGoods,
  type PresaleGoods,
  type PromotionGoods,
} from './contract'

/** What all screens of a promotion share. */
export interface Promotion<Goods extends PromotionGoods> {
  /**
   * A page may take further fields, but its answer must have a `list` of the goods that the other
   * members accept.
   */
  goodsPage: Endpoint<PageFields, { list: Goods[] }, object>
  /** The field of `goodsPage` for the ids of chosen goods. */
  idsField: 'goods_id_arr' | 'id_arr'
  listRoute: Route
  detailRoute: Route
  /** By which `detailRoute` finds the goods. */
  detailQuery: (goods: Goods) => Parameters
  /** With the currency, or the reason why the user doesn't see it. */
  price: (goods: Goods) => string
}

export const pintuan: Promotion<PintuanGoods> = {
  goodsPage: pintuanPage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/pintuan/list/list',
  detailRoute: '/promotionpages/pintuan/detail/detail',
  detailQuery: ({ pintuan_id }) => ({ pintuan_id }),
  // The field's name is passed along, so `priceAuth` decides whether the group's price or another
  // text is shown.
  price: (goods) => priceAuth(goods, 'pintuan_price'),
}

export const groupbuy: Promotion<GroupbuyGoods> = {
  goodsPage: groupbuyPage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/groupbuy/list/list',
  detailRoute: '/promotionpages/groupbuy/detail/detail',
  detailQuery: ({ groupbuy_id }) => ({ groupbuy_id }),
  price: (goods) => priceAuth(goods, 'groupbuy_price'),
}

/**
 * Unlike the two before it, this promotion shows its price without asking `priceAuth`.
 */
export const pinfan: Promotion<PinfanGoods> = {
  goodsPage: pinfanPage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/rebate/rebate/list',
  detailRoute: '/promotionpages/rebate/rebate/detail',
  // The goods carry their id as `pintuan_id`, but the detail screen reads it as `pinfan_id`.
  detailQuery: ({ pintuan_id }) => ({ pinfan_id: pintuan_id }),
  price: ({ pintuan_price }) => `￥${pintuan_price}`,
}

/**
 * Chosen goods are asked for by `id_arr` here, where the other promotions use `goods_id_arr`.
 */
export const bargain: Promotion<BargainGoods> = {
  goodsPage: bargainPage,
  idsField: 'id_arr',
  listRoute: '/promotionpages/bargain/list/list',
  detailRoute: '/promotionpages/bargain/detail/detail',
  detailQuery: ({ bargain_id }) => ({ bargain_id }),
  price: ({ floor_price }) => `￥${floor_price}`,
}

export const presale: Promotion<PresaleGoods> = {
  goodsPage: presalePage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/presale/list/list',
  detailRoute: '/promotionpages/presale/detail/detail',
  detailQuery: ({ presale_id }) => ({ id: presale_id }),
  // Compares in cents, as the prices are strings: as text, "90.00" would come after "100.00". At
  // equal prices the usual one is shown, which reads the same.
  price: ({ price, member_price }) => `￥${toCents(member_price) < toCents(price) ? member_price : price}`,
}

/** What those get who don't win the goods of a group rebate. */
export function rewardText({ reward_type, reward_type_num }: PinfanGoods) {
  // Points are followed by their unit, while money has the currency in front. A coupon is named
  // without `reward_type_num`.
  if (reward_type === 4) return `${reward_type_num}积分`
  if (reward_type === 3) return '优惠券'
  return reward_type === 1 || reward_type === 2 ? `￥${reward_type_num}` : ''
}
