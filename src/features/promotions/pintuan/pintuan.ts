/*
 * Holds what lists and links need to know of group purchases; the price goes through `priceAuth`,
 * which gets the whole goods and the field's name.
 */
import { priceAuth } from '@/features/goods/salesControl'
import type { Promotion } from '../promotion'
import { pintuanPage, type PintuanGoods } from './contract'

export const pintuan: Promotion<PintuanGoods> = {
  goodsPage: pintuanPage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/pintuan/list/list',
  detailRoute: '/promotionpages/pintuan/detail/detail',
  detailQuery: ({ pintuan_id }) => ({ pintuan_id }),
  price: (goods) => priceAuth(goods, 'pintuan_price'),
}
