/*
 * Tells the shared promotion screens where presale goods are loaded, listed, opened and priced.
 */
import { priceInForce } from '@/features/goods/price'
import type { Promotion } from '../promotion'
import { presalePage, type PresaleGoods } from './contract'

export const presale: Promotion<PresaleGoods> = {
  goodsPage: presalePage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/presale/list/list',
  detailRoute: '/promotionpages/presale/detail/detail',
  // The detail screen expects the presale's id under the name `id`.
  detailQuery: ({ presale_id }) => ({ id: presale_id }),
  price: (goods) => `￥${priceInForce(goods)}`,
}
