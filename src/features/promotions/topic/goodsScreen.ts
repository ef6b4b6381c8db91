/*
 * Sets the rules by which the common goods screen shows an item of a campaign. Unlike a flash
 * sale, a campaign runs between two timestamps, so the time left is a plain difference. The choice
 * of a quantity ends in the order seed that the campaign's checkout reads.
 */
import type { SkuMode } from '@/features/goods/sku/modes'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { request } from '@/services/request'
import { onePrice, type PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { topicGoodsDetail, topicInfo, type TopicGoodsDetail } from './contract'

const buy: SkuMode<TopicGoodsDetail> = {
  // The order names the goods by their id in the campaign, so the chosen SKU isn't passed on.
  order: ({ id }, { num }) => orderSeeds.topicOrderCreateData.set({ topic_goods_id: id, num }),
  checkout: '/promotionpages/topics/payment/payment',
}

export const topicGoodsScreen: PromotionScreenRules<TopicGoodsDetail> = {
  route: '/promotionpages/topics/goods_detail/goods_detail',
  ids: { id: 'id' },
  returnIds: ['id'],
  sharedIds: ['id'],
  // The endpoint calls `topic_id` what the route calls `id`.
  load: ({ id = '' }) => request(topicGoodsDetail, { topic_id: id }),
  skuRules: {
    reload: ({ topic_id }, sku_id) => request(topicInfo, { topic_id, sku_id }),
    price: ({ topic_price }) => topic_price,
    // The campaign still runs in its last second.
    timeLeft: ({ end_time }, timestamp) => (end_time < timestamp ? undefined : end_time - timestamp),
  },
  over: () => '专题活动已结束',

  service: { topic: ({ sku_id }) => ({ sku_id }), pageFirst: true },
  choose: () => ({ mode: buy }),
  // Goods with specifications keep the buy button at a stock of 0, as only those without a choice
  // are refused here.
  buttons: ({ stock, sku_spec_format }) =>
    stock === 0 && !sku_spec_format
      ? [{ text: '库存不足', disabled: true }]
      : [{ text: '立即抢购', mode: buy }],

  tag: 'goods/detail_topics_tag.png',
  name: '专题活动',
  prices: onePrice('专题价'),
  sold: ({ sale_num }) => sale_num,
}
