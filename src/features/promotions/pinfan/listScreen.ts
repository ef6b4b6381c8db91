/*
 * Turns a group rebate into a row of the list, with its sales, group size, price and the reward
 * for those who miss out. The price for buying alone is left undefined unless `is_single_buy` is
 * exactly 1.
 */
import { sentPrice, type ListRules } from '../list/listRules'
import type { PinfanGoods } from './contract'
import { pinfan, rewardText } from './pinfan'

export const pinfanList: ListRules<PinfanGoods> = {
  promotion: pinfan,
  addon: ['pinfan', '商家未开启拼团返利'],
  advert: 'QX_PINFAN',
  empty: '暂无拼团返利',
  button: '立即拼团',
  rowOf: (goods) => ({
    lines: [`已拼${goods.order_num}件`, `${goods.pintuan_num}人团`],
    price: sentPrice(goods.pintuan_price),
    otherPrice: goods.is_single_buy === 1 ? `单购价：￥${goods.price}` : undefined,
    foot: `${goods.pintuan_num}人拼团，${goods.chengtuan_num}人拼中，未拼中返${rewardText(goods)}`,
  }),
}
