/*
 * Sets up the goods screen of a group rebate. The group mode ties the order data to its payment
 * route, and the shared group rules are spread first, so the fields after them add to those rules
 * or replace them.
 */
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { request } from '@/services/request'
import type { PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { groupMode, groupPrice, groupRules, withGroup } from '../groups/groupScreen'
import { pinfanDetail, pinfanInfo, type PinfanDetail } from './contract'

export const pinfanMode = groupMode(orderSeeds.pinfanOrderCreateData, '/promotionpages/rebate/rebate/payment')

export const pinfanScreen: PromotionScreenRules<PinfanDetail> = {
  ...groupRules(pinfanMode),
  route: '/promotionpages/rebate/rebate/detail',
  ids: { group_id: 'group_id', pinfan_id: 'id' },
  returnIds: ['pinfan_id'],
  sharedIds: ['pinfan_id', 'group_id'],
  // The shop's record may have the group rebate's id in `pintuan_id` only.
  load: async ({ pinfan_id = '', group_id }) =>
    withGroup(await request(pinfanDetail, { pintuan_id: pinfan_id }), {
      pinfan_id: Number(pinfan_id),
      group_id: Number(group_id),
    }),
  skuRules: {
    // The endpoint takes the rebate's id as `pintuan_id`, though the screen keeps it as
    // `pinfan_id`; `load` renames it in the same way.
    reload: ({ pinfan_id }, sku_id) => request(pinfanInfo, { pintuan_id: pinfan_id, sku_id }),
    price: groupPrice,
  },

  tag: 'rebate/fanli.png',
  name: '拼团返利',
  words: ({ pintuan_num, order_num, unit }) => `${pintuan_num}人拼 已成团${order_num}${unit}`,
}
