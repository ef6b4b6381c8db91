import type { PromotionEndpoints, PromotionGoods } from './contract'
import type { Parameters } from '@/platform/screens'
import type { Route } from '@/services/routeTable'
import { toCents } from '@/services/money'
import { priceAuth } from '@/services/util'

/** What makes the block of one promotion different from the others. */
export interface Promotion {
  endpoint: keyof PromotionEndpoints
  idField: 'goods_id_arr' | 'id_arr'
  more: string
  listRoute: Route
  detailRoute: Route
  parameters: (goods: PromotionGoods) => Parameters
  /** Guests are asked to log in before they see the goods. */
  membersOnly?: boolean
  /** In styles 2 and 3 the cards stand one below the other, with this text on their button. */
  button?: string
  price: (goods: PromotionGoods) => string
  /** The ordinary price, struck through: in all styles, or only in styles 2 and 3. */
  oldPrice?: (goods: PromotionGoods, style: number) => string
  count?: (goods: PromotionGoods, style: number) => string
  /** In styles 2 and 3 the count lies over this app picture, at the foot of the goods' one. */
  foot?: string
  reward?: (goods: PromotionGoods) => string
}

const asSent = (price: string) => `￥${price}`
const plainOldPrice = ({ price }: PromotionGoods, style: number) => (style > 1 ? asSent(price) : '')

const groupCount = ({ pintuan_num, order_num }: PromotionGoods, style: number) =>
  style > 1 ? `${pintuan_num}人团 已拼${order_num}件` : `${pintuan_num}人团`

export function presalePrice({ price, member_price }: PromotionGoods) {
  return toCents(member_price) < toCents(price) ? member_price : price
}

export function rewardText({ reward_type, reward_type_num }: PromotionGoods) {
  if (reward_type === 4) return `返${reward_type_num}积分`
  if (reward_type === 3) return '返优惠券'
  return reward_type === 1 || reward_type === 2 ? `返￥${reward_type_num}` : ''
}

/** By the `controller` of their layout entries. */
export const promotions: Partial<Record<string, Promotion>> = {
  Pintuan: {
    endpoint: '/pintuan/api/goods/page',
    idField: 'goods_id_arr',
    more: '更多拼团',
    listRoute: '/promotionpages/pintuan/list/list',
    detailRoute: '/promotionpages/pintuan/detail/detail',
    parameters: ({ pintuan_id }) => ({ pintuan_id }),
    membersOnly: true,
    button: '去拼团',
    price: (goods) => priceAuth(goods, 'pintuan_price'),
    oldPrice: (goods, style) => (style > 1 ? priceAuth(goods) : ''),
    count: groupCount,
  },
  Groupbuy: {
    endpoint: '/groupbuy/api/goods/page',
    idField: 'goods_id_arr',
    more: '更多团购',
    listRoute: '/promotionpages/groupbuy/list/list',
    detailRoute: '/promotionpages/groupbuy/detail/detail',
    parameters: ({ groupbuy_id }) => ({ groupbuy_id }),
    membersOnly: true,
    price: (goods) => priceAuth(goods, 'groupbuy_price'),
    oldPrice: (goods) => priceAuth(goods),
    count: ({ sell_num }, style) => (style > 1 ? `已团${sell_num}件` : ''),
    foot: 'groupbuy/bg.png',
  },
  Pinfan: {
    endpoint: '/pinfan/api/goods/page',
    idField: 'goods_id_arr',
    more: '更多拼团',
    listRoute: '/promotionpages/rebate/rebate/list',
    detailRoute: '/promotionpages/rebate/rebate/detail',
    parameters: ({ pintuan_id }) => ({ pinfan_id: pintuan_id }),
    button: '立即拼团',
    price: ({ pintuan_price }) => asSent(pintuan_price),
    oldPrice: plainOldPrice,
    count: groupCount,
    reward: rewardText,
  },
  Bargain: {
    endpoint: '/bargain/api/goods/page',
    idField: 'id_arr',
    more: '更多砍价',
    listRoute: '/promotionpages/bargain/list/list',
    detailRoute: '/promotionpages/bargain/detail/detail',
    parameters: ({ bargain_id }) => ({ bargain_id }),
    price: ({ floor_price }) => asSent(floor_price),
    oldPrice: plainOldPrice,
    count: ({ sale_num }) => `已砍${sale_num}件`,
    foot: 'bargain/bg.png',
  },
  Presale: {
    endpoint: '/presale/api/goods/page',
    idField: 'goods_id_arr',
    more: '更多预售',
    listRoute: '/promotionpages/presale/list/list',
    detailRoute: '/promotionpages/presale/detail/detail',
    parameters: ({ presale_id }) => ({ id: presale_id }),
    price: (goods) => asSent(presalePrice(goods)),
  },
}
