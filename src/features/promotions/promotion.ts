import type { Parameters } from '@/platform/screens'
import type { Endpoint, PageFields } from '@/services/endpoint'
import type { Route } from '@/services/routeTable'
import type { PromotionGoods } from './contract'

/** What all screens of a promotion share. */
export interface Promotion<Goods extends PromotionGoods> {
  goodsPage: Endpoint<PageFields, { list: Goods[] }, object>
  /** The field of `goodsPage` for the ids of chosen goods. */
  idsField: 'goods_id_arr' | 'id_arr'
  listRoute: Route
  detailRoute: Route
  /** The parameters by which `detailRoute` finds the goods. */
  detailQuery: (goods: Goods) => Parameters
  /** The price with the currency, or the reason why the user doesn't see it. */
  price: (goods: Goods) => string
}
