import { openLogin } from '@/features/account/openLogin'
import type { PromotionSettings } from '@/features/layouts/settings'
import { priceAuth } from '@/features/goods/salesControl'
import type { PinfanGoods } from '@/features/promotions/pinfan/contract'
import type { PintuanGoods } from '@/features/promotions/pintuan/contract'
import type { PromotionGoods } from '@/features/promotions/contract'
import { bargain } from '@/features/promotions/bargain/bargain'
import { groupbuy } from '@/features/promotions/groupbuy/groupbuy'
import { pinfan, rewardText } from '@/features/promotions/pinfan/pinfan'
import { pintuan } from '@/features/promotions/pintuan/pintuan'
import { presale } from '@/features/promotions/presale/presale'
import type { Promotion } from '@/features/promotions/promotion'
import type { PageFields, Reply } from '@/services/endpoint'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { entryRoute, type Route } from '@/services/routeTable'
import { isLoggedIn } from '@/services/session'

/** What a card shows of a goods item in one of the three styles. */
export interface CardContent {
  name: string
  /** Paths, separated by commas. */
  pictures: string
  price: string
  /** The ordinary price, struck through. */
  oldPrice?: string
  count?: string
  /** Above the price, or on the button. */
  note?: string
  open: () => void
}

export interface BlockLook {
  /** The words of the link to the promotion's list. */
  more: string
  /** In styles 2 and 3 the cards are one below the other, with this text on their button. */
  button?: string
  /** In styles 2 and 3 the count is on this app picture, at the bottom of the goods' picture. */
  foot?: string
}

/** What one promotion shows differently from the others. */
interface BlockRules<Goods> extends BlockLook {
  /** Guests are asked to log in before they see the goods. */
  membersOnly?: boolean
  texts?: (goods: Goods, style: number) => Pick<CardContent, 'oldPrice' | 'count' | 'note'>
}

interface PromotionBlock extends BlockLook {
  listRoute: Route
  fields: (settings: PromotionSettings) => PageFields
  /** Loads goods, each as a function that describes its card. */
  load: (fields: PageFields) => Promise<Reply<((style: number) => CardContent)[]>>
}

function blockOf<Goods extends PromotionGoods>(
  { goodsPage, idsField, listRoute, detailRoute, detailQuery, price }: Promotion<Goods>,
  { membersOnly, texts, ...look }: BlockRules<Goods>,
): PromotionBlock {
  function open(goods: Goods) {
    if (membersOnly && !isLoggedIn()) void openLogin(entryRoute)
    else redirectTo(detailRoute, detailQuery(goods))
  }
  return {
    ...look,
    listRoute,
    fields: ({ sources, goodsId, goodsCount }) =>
      sources === 'diy'
        ? { page: 1, page_size: 0, [idsField]: goodsId.join() }
        : { page: 1, page_size: goodsCount },
    async load(fields) {
      const reply = await request(goodsPage, fields)
      const cards = reply.data.list.map((goods) => (style: number) => ({
        name: goods.goods_name,
        pictures: goods.goods_image,
        price: price(goods),
        ...texts?.(goods, style),
        open: () => open(goods),
      }))
      return { ...reply, data: cards }
    },
  }
}

const groupCount = ({ pintuan_num, order_num }: PintuanGoods | PinfanGoods, style: number) =>
  style > 1 ? `${pintuan_num}人团 已拼${order_num}件` : `${pintuan_num}人团`

export const promotionBlocks: Record<PromotionSettings['controller'], PromotionBlock> = {
  Pintuan: blockOf(pintuan, {
    more: '更多拼团',
    button: '去拼团',
    membersOnly: true,
    texts: (goods, style) => ({
      oldPrice: style > 1 ? priceAuth(goods) : '',
      count: groupCount(goods, style),
    }),
  }),
  Groupbuy: blockOf(groupbuy, {
    more: '更多团购',
    foot: 'groupbuy/bg.png',
    membersOnly: true,
    texts: (goods, style) => ({
      oldPrice: priceAuth(goods),
      count: style > 1 ? `已团${goods.sell_num}件` : '',
    }),
  }),
  Pinfan: blockOf(pinfan, {
    more: '更多拼团',
    button: '立即拼团',
    texts: (goods, style) => {
      const reward = rewardText(goods)
      return {
        oldPrice: style > 1 ? `￥${goods.price}` : '',
        count: groupCount(goods, style),
        note: reward && `返${reward}`,
      }
    },
  }),
  Bargain: blockOf(bargain, {
    more: '更多砍价',
    foot: 'bargain/bg.png',
    texts: ({ price, sale_num }, style) => ({
      oldPrice: style > 1 ? `￥${price}` : '',
      count: `已砍${sale_num}件`,
    }),
  }),
  Presale: blockOf(presale, { more: '更多预售' }),
}
