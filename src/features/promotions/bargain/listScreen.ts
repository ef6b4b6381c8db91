import { sentPrice, type ListRules } from '../list/listRules'
import { bargain } from './bargain'
import type { BargainGoods } from './contract'
import { soldShare } from './launch'

export const bargainList: ListRules<BargainGoods> = {
  promotion: bargain,
  addon: ['bargain', '商家未开启砍价'],
  // The customer's running bargains are shown above the list.
  fields: () => ({ is_exclude_bargaining: 1 }),
  empty: '暂无砍价商品',
  button: '去砍价',
  share: { title: '砍价，优惠更多哦', path: bargain.listRoute },
  rowOf: (goods) => ({
    lines: [],
    progress: { text: '已售', percent: soldShare(goods) },
    // `sentPrice` would hide a price of 0, which a bargain can reach.
    price: goods.floor_price && `￥${goods.floor_price}`,
    oldPrice: sentPrice(goods.price),
  }),
}
