/*
 * Describes group rebates to the screens that all kinds of groups share: endpoints, routes, texts
 * and the faces of members. A customer who missed the goods is led by the order's reward ids
 * either to the reward or to the order itself.
 */
import { groupEndpoints, type GroupOrder } from '../groups/contract'
import { openPlaces, type GroupKind } from '../groups/groupKind'
import { groupOrderLink } from '../groups/groupOrderLink'
import { pinfan } from './pinfan'

const from_type = 'pinfan'
const balance = '/otherpages/member/balance_detail/balance_detail'

/** Where a customer finds the reward, by its type. */
const rewards: Partial<Record<number, { address: string; from_type?: string }>> = {
  1: { address: balance, from_type },
  2: { address: balance, from_type },
  3: { address: '/otherpages/member/coupon/coupon' },
  4: { address: '/otherpages/member/point_detail/point_detail', from_type },
}

/** A customer who didn't get the goods can look at the reward, or without one at the order with its refund. */
function consolation(order: GroupOrder) {
  // An id of 0 counts as absent, so an order with neither id leads to its own details. Two ids at
  // once, or a type that `rewards` lacks, give no link.
  const { reward_type, m_related_id, c_related_id } = order
  if (!m_related_id && !c_related_id) return { text: '查看订单详情', ...groupOrderLink(order) }
  const reward = rewards[reward_type]
  if (!reward || (m_related_id && c_related_id)) return undefined
  const { address, ...parameters } = reward
  // What a reward holds besides its address becomes parameters: type 2 with `m_related_id` 8 gives
  // `related_id` 8 and `from_type` pinfan, while coupons send `related_id` alone.
  return {
    text: '查看返利',
    address,
    parameters: { related_id: m_related_id || c_related_id, ...parameters },
  }
}

/** Group rebates. */
export const pinfanKind: GroupKind = {
  endpoints: groupEndpoints('pinfan'),
  addon: ['pinfan', '商家未开启拼团返利'],
  idName: 'pinfan_id',
  listRoute: pinfan.listRoute,
  detailRoute: pinfan.detailRoute,
  ordersRoute: '/promotionpages/rebate/rebate/my_rebate',
  shareRoute: '/promotionpages/rebate/rebate/share',
  landingRoute: '/promotionpages/rebate/rebate/order',

  noOrders: '暂无拼团返利订单',
  consolation,

  sharedFaces: (group) => ({ members: group.member_list, places: openPlaces(group) }),
  full: '拼团已成功',
  rules: 'rebate/pinfan_playing.png',

  places: openPlaces,
  opensGoods: true,
}
