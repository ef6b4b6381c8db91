/*
 * Tells the shared promotion code where group-buy goods come from, which screens show them and
 * which field holds their price.
 */
import { priceAuth } from '@/features/goods/salesControl'
import type { Promotion } from '../promotion'
import { groupbuyPage, type GroupbuyGoods } from './contract'

export const groupbuy: Promotion<GroupbuyGoods> = {
  goodsPage: groupbuyPage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/groupbuy/list/list',
  detailRoute: '/promotionpages/groupbuy/detail/detail',
  detailQuery: ({ groupbuy_id }) => ({ groupbuy_id }),
  price: (goods) => priceAuth(goods, 'groupbuy_price'),
}
