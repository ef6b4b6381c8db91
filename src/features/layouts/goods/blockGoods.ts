/*
 * Turns the settings of a goods block into a request to the shop. `goodsQuery` picks the promotion
 * and the fields, with paging and source taken from `sourceFields`; its result is plain data, and
 * nothing is sent until `askForGoods` gets it.
 */
import { componentGoods } from '@/features/goods/contract'
import type { SourcedSettings } from '@/features/layouts/settings'
import { discountPage } from '@/features/promotions/discount/contract'
import { getfreePage } from '@/features/promotions/getfree/contract'
import { seckillPage } from '@/features/promotions/seckill/contract'
import { request } from '@/services/request'

/** By `promotionType`. */
const promotions = [undefined, seckillPage, discountPage, getfreePage]

type Source = Pick<SourcedSettings, 'sources' | 'categoryId' | 'goodsId' | 'goodsCount'>

/** The fields by which a block asks for its goods or topics. */
export function sourceFields({ sources, categoryId, goodsId, goodsCount }: Source) {
  // Chosen goods go by their ids, so `goodsCount` plays no part: `['5', '7']` becomes `5,7`.
  if (sources === 'diy') return { page: 1, page_size: 0, goods_id_arr: goodsId.join() }
  const page = { page: 1, page_size: goodsCount }
  return sources === 'category' ? { ...page, category_id: categoryId, category_level: 1 } : page
}

export function goodsQuery(settings: Source & Pick<SourcedSettings, 'promotionType' | 'label_id'>) {
  // Promotion and label count only for their own source, since the settings may still hold them
  // from another one.
  const { sources, promotionType, label_id } = settings
  return {
    promotionType: sources === 'activity' ? promotionType : 0,
    fields: { ...sourceFields(settings), ...(sources === 'label' && { label_id }) },
  }
}

/**
 * Number 0 finds `undefined` in the list and so falls back to the ordinary goods, as does a number
 * beyond its end.
 */
export const askForGoods = ({ promotionType, fields }: ReturnType<typeof goodsQuery>) =>
  request(promotions[promotionType] ?? componentGoods, fields)
