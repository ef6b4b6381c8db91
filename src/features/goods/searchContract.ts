import { optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'

/** What is searched for when the customer types nothing. */
export const defaultSearchWords = endpoint('/api/goods/defaultSearchWords', { data: { words: '' } })

/** Joined by ",". */
export const hotSearchWords = endpoint('/api/goods/hotSearchWords', { data: { words: '' } })

/** Goods to suggest for what has been typed so far; the data is absent when there are none. */
export const suggestedGoods = endpoint('/api/goodssku/searchGoodsByKeyWord', {
  strict: true,
  fields: typed<{ keyword: string }>(),
  data: optional({ list: [{ goods_name: '', manufactor: '' }] }),
})
