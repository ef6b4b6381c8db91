/*
 * Sets up the goods screen of a group purchase on top of the rules that groups share. Loading
 * fetches the details and joins them with the group from the address, and choosing a SKU reloads
 * the goods by id.
 */
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { request } from '@/services/request'
import type { PromotionScreenRules } from '../goodsScreen/promotionScreen'
import type { GroupGoods } from '../groups/contract'
import { groupMode, groupPrice, groupRules, withGroup } from '../groups/groupScreen'
import { pintuanDetail, pintuanInfo } from './contract'

export const pintuanMode = groupMode(
  orderSeeds.pintuanOrderCreateData,
  '/promotionpages/pintuan/payment/payment',
)
/**
 * Kept by name because `prices` below extends the shared version instead of replacing it.
 */
const rules = groupRules(pintuanMode)

export const pintuanScreen: PromotionScreenRules<GroupGoods> = {
  ...rules,
  route: '/promotionpages/pintuan/detail/detail',
  ids: { group_id: 'group_id', pintuan_id: 'id' },
  returnIds: ['pintuan_id'],
  sharedIds: ['pintuan_id', 'group_id'],
  // Without a `group_id` in the address, `Number(undefined)` hands `withGroup` NaN, not undefined.
  load: async ({ pintuan_id = '', group_id }) =>
    withGroup(await request(pintuanDetail, { pintuan_id }), { group_id: Number(group_id) }),
  skuRules: {
    reload: ({ pintuan_id }, sku_id) => request(pintuanInfo, { pintuan_id, sku_id }),
    price: groupPrice,
  },

  tag: 'goods/detail_pintuan_tag.png',
  name: '拼团',
  words: ({ pintuan_num, order_num, unit }) => `${pintuan_num}人团 已成团${order_num}${unit}`,
  prices: (goods) => ({
    ...rules.prices(goods),
    others: [{ name: '团长价', price: `￥${goods.promotion_price}` }],
  }),
  attributesRow: true,
}
