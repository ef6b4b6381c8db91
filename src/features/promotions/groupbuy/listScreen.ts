/*
 * Sets the texts of the group-buy list and turns each goods item into a row, taking the endpoint
 * and routes from `groupbuy`.
 */
import { knownPrice } from '@/features/goods/salesControl'
import { sentPrice, type ListRules } from '../list/listRules'
import type { GroupbuyGoods } from './contract'
import { groupbuy } from './groupbuy'

export const groupbuyList: ListRules<GroupbuyGoods> = {
  promotion: groupbuy,
  addon: ['groupbuy', '团购插件未安装'],
  advert: 'QX_GROUPBUY',
  empty: '暂无团购',
  button: '去团购',
  share: { title: '参加团购，优惠更多哦', path: groupbuy.listRoute },
  // `knownPrice` is asked only when `sentPrice` gives nothing for the group-buy price.
  rowOf: (goods) => ({
    chips: goods.attr.attr_country_code ? ['国家码'] : [],
    lines: [`库存${goods.goods_stock}件`],
    price: sentPrice(goods.groupbuy_price) || knownPrice(goods, 'groupbuy_price'),
    oldPrice: sentPrice(goods.price),
    maker: goods.attr.attr_factory,
  }),
}
