import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'
import { noGoodsRecord, promotionInfo } from '../../goods/detailContract.ts'
import { detailOf } from '../contract.ts'

/** A campaign on a subject, with goods of its own. */
export type Topic = typeof noTopic
export const noTopic = {
  topic_id: 0,
  topic_name: '',
  /** Paths, separated by commas. */
  topic_adv: '',
  /** In seconds. */
  start_time: 0,
  end_time: 0,
  /** 1 new, 2 selected, 3 recommended. */
  recommend_way: 0,
  attr: { attr_country_code: '' },
  is_getfree: false,
  /** 1: a discount for a limited time. */
  promotion_type: 0,
  is_free_shipping: 0,
  discount_price: '',
  member_price: '',
}
export const topicPage = endpoint('/topic/api/topic/page', {
  strict: true,
  fields: typed<
    PageFields & { category_id?: number | string; category_level?: number; goods_id_arr?: string }
  >(),
  data: pageOf(noTopic),
})

/** A goods item of a campaign, which knows it by this `id`. */
const noTopicGoods = {
  id: 0,
  sku_name: '',
  /** Paths, separated by commas. */
  sku_image: '',
  price: '',
  topic_price: '',
  goods_attr_format: { attr_factory: '', attr_specs: '', attr_validity: '' },
}
export const topicGoodsPage = endpoint('/topic/api/topicgoods/page', {
  fields: typed<PageFields & { topic_id: number | string }>(),
  data: {
    ...pageOf(noTopicGoods),
    topic_adv: '',
    /** Behind the whole campaign. */
    bg_color: '',
  },
})

export const topicOrder = orderEndpoints('/topic/api/ordercreate', {
  seed: typed<{ topic_goods_id: number; num: number }>(),
  terms: { topic_info: { topic_name: '' } },
})

export type TopicGoodsDetail = typeof noTopicGoodsDetail
const noTopicGoodsDetail = { ...noGoodsRecord, id: 0, topic_id: 0, topic_price: '' }
/** `topic_id` is the id of the goods in the campaign, the `id` of the record. */
export const topicGoodsDetail = detailOf(
  '/topic/api/topicgoods/detail',
  noTopicGoodsDetail,
  typed<{ topic_id: number | string }>(),
)
export const topicInfo = promotionInfo(
  '/topic/api/topicgoods/info',
  noTopicGoodsDetail,
  typed<{ topic_id: number; sku_id: number }>(),
)
