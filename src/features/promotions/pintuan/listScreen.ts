/*
 * Gives the rules for two lists of the same goods, group purchases and trade-ups. The second
 * spreads the first, so a change to the rows or the advert reaches both.
 */
import { knownPrice } from '@/features/goods/salesControl'
import { sentPrice, type ListRules } from '../list/listRules'
import type { PintuanGoods } from './contract'
import { pintuan } from './pintuan'

export const pintuanList: ListRules<PintuanGoods> = {
  promotion: pintuan,
  addon: ['pintuan', '商家未开启拼团'],
  advert: 'QX_PINTUAN',
  empty: '暂无拼团',
  button: '去拼团',
  membersOnly: true,
  // The sales line is left out at 0, and `knownPrice` steps in only where `sentPrice` gives
  // nothing for the group price.
  rowOf: (goods) => ({
    lines: [...(goods.order_num ? [`已团${goods.order_num}件`] : []), `${goods.pintuan_num}人团`],
    price: sentPrice(goods.pintuan_price) || knownPrice(goods, 'pintuan_price'),
    otherPrice: sentPrice(goods.price) && `单购价：${sentPrice(goods.price)}`,
  }),
}

/** Trade-ups are offered as group purchases. */
export const tradeUpList: ListRules<PintuanGoods> = {
  ...pintuanList,
  promotion: { ...pintuan, listRoute: '/promotionpages/huangou/list/list' },
  empty: '暂无换购',
  button: '去换购',
  membersOnly: false,
}
