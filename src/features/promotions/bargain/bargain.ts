/*
 * Tells the code that promotions share where bargain goods are loaded, listed and opened, and
 * which price they show.
 */
import type { Promotion } from '../promotion'
import { bargainPage, type BargainGoods } from './contract'

export const bargain: Promotion<BargainGoods> = {
  goodsPage: bargainPage,
  idsField: 'id_arr',
  listRoute: '/promotionpages/bargain/list/list',
  detailRoute: '/promotionpages/bargain/detail/detail',
  detailQuery: ({ bargain_id }) => ({ bargain_id }),
  price: ({ floor_price }) => `￥${floor_price}`,
}
