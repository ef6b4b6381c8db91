/*
 * Sets up the list of presale goods, whose rows take their price from `presale`.
 */
import type { ListRules } from '../list/listRules'
import type { PresaleGoods } from './contract'
import { presale } from './presale'

export const presaleList: ListRules<PresaleGoods> = {
  promotion: presale,
  addon: ['presale', '预售插件未安装'],
  advert: 'QX_PRESALE',
  empty: '暂无预售商品',
  button: '去付定金',
  // An empty `presale_price` counts as 0, so such goods get no line about the deposit.
  rowOf: (goods) => ({
    lines:
      Number(goods.presale_price) > 0 ? [`定金￥${goods.presale_deposit}可抵￥${goods.presale_price}`] : [],
    price: presale.price(goods),
  }),
}
