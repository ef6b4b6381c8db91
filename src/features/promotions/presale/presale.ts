import { toCents } from '@/services/money'
import type { Promotion } from '../promotion'
import { presalePage, type PresaleGoods } from './contract'

export const presale: Promotion<PresaleGoods> = {
  goodsPage: presalePage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/presale/list/list',
  detailRoute: '/promotionpages/presale/detail/detail',
  detailQuery: ({ presale_id }) => ({ id: presale_id }),
  price({ price, member_price }) {
    const isLower = toCents(member_price) > 0 && toCents(member_price) < toCents(price)
    return `￥${isLower ? member_price : price}`
  },
}
