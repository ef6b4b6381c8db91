/*
 * Decides what the screen of ordinary goods loads, offers and shares. `ordinaryButton` turns a
 * goods record into at most one button, either a refusal, a link to other goods, or a mode for the
 * selector. `ordinaryScreen` wraps that button in a list and adds the loading, the way out for
 * presale goods and the topic of a service chat.
 */
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { goodsDetail, type GoodsRecord } from '../detailContract'
import { openPresale } from '../sku/otherScreens'
import { buyNow, joinCart } from '../sku/modes'
import { ordinary } from '../sku/prepareSku'
import type { ActionButton, GoodsScreenRules } from './screenRules'

const refusal = (text: string): ActionButton => ({ text, disabled: true })

/** The one button for goods on sale. Virtual goods with specifications have none: choosing a specification leads to buying. */
export function ordinaryButton(goods: GoodsRecord): ActionButton | undefined {
  // The first check that applies wins, so their order decides what the customer reads: stock,
  // purchase limit, business scope, the customer's own permission, and then the kinds of sale.
  const { stock, sku_spec_format, sale_control, is_virtual, is_commodity } = goods
  const { is_limit, limit_type, max_buy, purchased_num } = goods
  const reason = sale_control?.not_buy_msg ?? ''
  // This one reason goes before the stock message; others give way to it. With specifications, no
  // stock here doesn't end the matter, as another one may be available.
  if (stock === 0 && !sku_spec_format) return refusal(reason === '经营权限不够' ? reason : '库存不足')
  // A `max_buy` of 0 means no limit. With 5 allowed, 5 already bought refuses and 4 doesn't.
  if (is_limit === 1 && limit_type === 2 && max_buy && purchased_num >= max_buy) {
    return refusal('已达最大限购数量')
  }
  if (goods.is_in_business_scope === 0) return refusal('您暂无经营权限!')
  if (sale_control && !sale_control.is_member_by) return refusal(reason)
  if (is_commodity) {
    const { sku_id } = is_commodity.mainGoods
    // The button gets `run` instead of a mode, so it leads to the main goods without opening the
    // selector.
    const run = () => redirectTo('/pages/goods/detail/detail', { sku_id })
    return { text: '当前为副商品,点击前往主商品购买!', run, forVisitors: true }
  }
  const mode = is_virtual ? buyNow : joinCart
  if (goods.bundle_goods) return { text: '当前为主商品,点击加入购物车', mode }
  if (!is_virtual) return { text: '加入购物车', mode }
  return sku_spec_format ? undefined : { text: '立即购买', mode }
}

/** The screen of all goods that aren't in a promotion with its own screen. */
export const ordinaryScreen: GoodsScreenRules = {
  route: '/pages/goods/detail/detail',
  ids: { sku_id: 'sku_id' },
  returnIds: ['sku_id'],
  sharedIds: ['sku_id'],
  load: ({ sku_id = '' }) => request(goodsDetail, { sku_id }),
  skuRules: ordinary,

  leave(goods) {
    const isPresale = goods.promotion_type === 'presale'
    if (isPresale) openPresale(goods)
    return isPresale
  },

  service: {
    // Looks at the first promotion alone, which may be absent. A discount goes before a bargain,
    // and without either the chat is just about the goods.
    topic({ sku_id, goods_promotion: [first] }) {
      if (first?.discount_id) return { sku_id, type: 'discount', type_id: first.discount_id }
      if (first?.bargain_id) return { sku_id, type: 'bargain', type_id: first.bargain_id }
      return { sku_id }
    },
  },

  choose: () => ({ mode: buyNow, forVisitors: true }),
  // Virtual goods with specifications give undefined, which is filtered out and leaves an empty
  // list.
  buttons: (goods) => [ordinaryButton(goods)].filter((button) => button !== undefined),
}
