import { priceRight } from '@/features/goods/salesControl'
import { readAs } from '@/platform/json'
import type { ListRules } from '../list/listRules'
import { wholesalePage, type WholesaleGoods } from './contract'

/** The lowest and the highest price, or why the user doesn't see them. */
function priceRange(goods: WholesaleGoods) {
  const { allowed, refusal } = priceRight(goods, 'text')
  if (!allowed) return `￥${refusal}`
  return [...new Set([goods.min_price, goods.max_price])]
    .filter(Boolean)
    .map((price) => `￥${price}`)
    .join(' ~ ')
}

/** The price for each quantity is on the goods' own screen. */
export const wholesaleList: ListRules<WholesaleGoods> = {
  promotion: {
    goodsPage: wholesalePage,
    listRoute: '/promotionpages/wholesale/list/list',
    detailRoute: '/pages/goods/detail/detail',
    detailQuery: ({ sku_id }) => ({ sku_id }),
  },
  addon: ['wholesale', '阶梯活动未开启', { anew: true, pause: 1000 }],
  fields: (query) => readAs(query, { site_id: 0 }),
  rowOf: (goods) => ({
    medicine: goods,
    lines: [],
    price: priceRange(goods),
    otherPrice: `已售${goods.sale_num}件`,
    button: `${goods.min_num}件起批`,
  }),
}
