/*
 * Defines how group-buy goods are loaded, priced and ordered on their screen. `load` fetches them
 * by the id from the address, `reload` fetches another size, and the `buy` mode stores the choice
 * as the order seed that the group-buy checkout reads. The screen of `getfree` spreads these rules
 * and calls this `load`, so a change here affects it too.
 */
import type { SkuMode } from '@/features/goods/sku/modes'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { request } from '@/services/request'
import { onePrice, type PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { groupbuyDetail, groupbuyInfo, type GroupbuyDetail } from './contract'

const buy: SkuMode<GroupbuyDetail> = {
  // `buy_num` is a lower bound here: with 6, an order starts at 6 pieces.
  bounds: ({ buy_num }) => ({ min: buy_num }),
  order: ({ groupbuy_id }, choice) => orderSeeds.groupbuyOrderCreateData.set({ groupbuy_id, ...choice }),
  checkout: '/promotionpages/groupbuy/payment/payment',
}

export const groupbuyScreen: PromotionScreenRules<GroupbuyDetail> = {
  route: '/promotionpages/groupbuy/detail/detail',
  ids: { sku_id: 'sku_id', groupbuy_id: 'id' },
  returnIds: ['groupbuy_id', 'sku_id'],
  sharedIds: ['groupbuy_id'],
  load: ({ groupbuy_id = '' }) => request(groupbuyDetail, { groupbuy_id }),
  skuRules: {
    reload: ({ groupbuy_id }, sku_id) => request(groupbuyInfo, { groupbuy_id, sku_id }),
    price: ({ groupbuy_price }) => groupbuy_price,
  },
  over: () => '活动已结束',

  service: {
    topic: ({ sku_id, groupbuy_id }) => ({ sku_id, type: 'groupbuy', type_id: groupbuy_id }),
    leavesPromotion: true,
  },
  choose: () => ({ mode: buy }),
  // Too little stock disables the button only for goods without specifications. With 4 in stock
  // and a least quantity of 5, goods that have specifications can still be opened.
  buttons: ({ goods_stock, buy_num, sku_spec_format }) =>
    goods_stock < buy_num && !sku_spec_format
      ? [{ text: '库存不足', disabled: true }]
      : [{ text: '立即抢购', mode: buy }],

  tag: 'goods/detail_groupbuy_tag.png',
  name: '团购',
  prices: onePrice('团购价'),
  sold: ({ sale_num }) => sale_num,
}
