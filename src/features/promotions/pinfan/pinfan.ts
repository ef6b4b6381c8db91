/*
 * Holds what lists and links need to know of group rebates, and words their reward.
 */
import type { Promotion } from '../promotion'
import { pinfanPage, type PinfanGoods } from './contract'

export const pinfan: Promotion<PinfanGoods> = {
  goodsPage: pinfanPage,
  idsField: 'goods_id_arr',
  listRoute: '/promotionpages/rebate/rebate/list',
  detailRoute: '/promotionpages/rebate/rebate/detail',
  // Renamed because the goods screen looks for `pinfan_id` in its address, while the goods carry
  // `pintuan_id`.
  detailQuery: ({ pintuan_id }) => ({ pinfan_id: pintuan_id }),
  price: ({ pintuan_price }) => `￥${pintuan_price}`,
}

/** What members of a group rebate get if they don't win the goods. */
export function rewardText({ reward_type, reward_type_num }: PinfanGoods) {
  // Coupons show no number, and an unknown type gives an empty string.
  if (reward_type === 4) return `${reward_type_num}积分`
  if (reward_type === 3) return '优惠券'
  return reward_type === 1 || reward_type === 2 ? `￥${reward_type_num}` : ''
}
