import { sentPrice, type ListRules } from '../list/listRules'
import { bargain } from './bargain'
import type { BargainGoods } from './contract'
import { soldShare } from './launch'

export const bargainList: ListRules<BargainGoods> = {
  promotion: bargain,
  addon: ['bargain', '商家未开启砍价'],
  // What the customer bargains for already stands above.
  fields: () => ({ is_exclude_bargaining: 1 }),
  empty: '暂无砍价商品',
  button: '去砍价',
  share: { title: '砍价，优惠更多哦', path: bargain.listRoute },
  rowOf: (goods) => ({
    lines: [],
    progress: { text: '已售', percent: soldShare(goods) },
    // Down to nothing, too.
    price: goods.floor_price && `￥${goods.floor_price}`,
    oldPrice: sentPrice(goods.price),
  }),
}
