import { skuModes } from '@/features/goods/sku/modes'
import { request } from '@/services/request'
import { onePrice, type PromotionScreenRules } from '../goodsScreen/promotionScreen'
import { topicGoodsDetail, type TopicGoodsDetail } from './contract'

export const topicGoodsScreen: PromotionScreenRules<TopicGoodsDetail> = {
  route: '/promotionpages/topics/goods_detail/goods_detail',
  ids: { id: 'id' },
  returnIds: ['id'],
  sharedIds: ['id'],
  load: ({ id = '' }) => request(topicGoodsDetail, { topic_id: id }),
  variant: skuModes.topic.reload,
  over: () => '专题活动已结束',

  service: { topic: ({ sku_id }) => ({ sku_id }), pageFirst: true },
  choose: () => ({ mode: 'topic' }),
  buttons: ({ stock, sku_spec_format }) =>
    stock === 0 && !sku_spec_format
      ? [{ text: '库存不足', disabled: true }]
      : [{ text: '立即抢购', mode: 'topic' }],

  tag: 'goods/detail_topics_tag.png',
  name: '专题活动',
  prices: onePrice('专题价'),
  sold: ({ sale_num }) => sale_num,
}
