import type { asSent } from '@/platform/json'
import type { Reply } from '@/services/endpoint'
import type { Route } from '@/services/routeTable'
import type { GoodsRecord } from '../detailContract'
import { isLimited, ordinaryRules, tieInCount, type QuantityRules } from '../quantity'
import { isUsedUp, specialTerms, type SpecialTerms } from '../specialPrice'
import { orderSeeds } from './orderSeeds'
import type { PreparedSku, SkuRules } from './prepareSku'

/** A goods item on a screen. Each promotion adds the fields of its own. */
export interface SkuRecord extends GoodsRecord {
  /** Above 0: only a preview, which can't be ordered. */
  preview?: number
  /** The group to join; 0 to start one. */
  group_id?: number
}
export type SkuGoods = PreparedSku<SkuRecord>

/** Another specification, as `promotionInfo` describes it. */
type SkuAnswer<Sku> = Partial<Sku> & { type?: typeof asSent; goods_sku_detail?: Partial<Sku> }

/** How goods in a promotion get another specification. */
export interface PromotionReload<Sku extends SkuRecord> extends SkuRules<Sku> {
  reload: (goods: PreparedSku<Sku>, sku_id: number) => Promise<Reply<SkuAnswer<Sku> | undefined>>
  /** Why the customer has no right to buy, in the words of the screen's buttons; the usual rule by default. */
  refusal?: (goods: PreparedSku<Sku>) => string
  /** Why this customer may not see the price; everybody may by default. */
  priceRefusal?: (goods: PreparedSku<Sku>) => string
  /** The promotion's price also applies to goods that are put into the cart. */
  coversCart?: boolean
  /** Where the user is led when the goods aren't part of the promotion; the home screen by default. */
  fallback?: Route
}

export interface Choice {
  sku_id: number
  num: number
}

/** What the selector shows of the price and the stock. */
export interface SkuOffer {
  price: string
  lines: string[]
  /** Replaces the picture of the goods. */
  image?: string
}

/** What the selector is opened for, with goods that have the fields of `Sku`. */
export interface SkuMode<Sku extends SkuRecord = SkuRecord> {
  /** "立即抢购" by default. */
  button?: string
  /** What the quantity is called; "购买数量" by default. */
  quantity?: string
  /** What to show instead of the usual price and stock. */
  offer?: (goods: PreparedSku<Sku>) => SkuOffer
  /** Why this specification can't be chosen; empty when it can. */
  refusal?: (goods: PreparedSku<Sku>, sku_id: number) => string
  /** The limits of a promotion. They replace those of the goods themselves. */
  bounds?: (goods: PreparedSku<Sku>) => Partial<QuantityRules>
  /**
   * Stores the order for the checkout, or sends it. Resolves with false when the goods have to be loaded again. The selector
   * then stays open, unless `close` was called. Without `order`, the screen itself takes over what was chosen.
   */
  order?: (goods: PreparedSku<Sku>, choice: Choice, close: () => void) => unknown
  checkout?: Route
}

/** How a screen opens the selector. */
export interface SkuSelector<Sku extends SkuRecord> {
  /** `done` runs when the goods are in the cart; in a promotion when the selector closes. `num` is the quantity to begin with. */
  show: (mode: SkuMode<Sku>, done?: () => void, num?: number) => void
}

export const joinCart: SkuMode = { button: '加入购物车' }
export const buyNow: SkuMode = {
  button: '立即购买',
  order: (_, choice) => orderSeeds.orderCreateData.set(choice),
  checkout: '/copyPage/order/payment/payment',
}

/** Whether the goods are bought at their usual price, even on the screen of a promotion. */
export const isUsual = <Sku extends SkuRecord>(mode: SkuMode<Sku>) => mode === joinCart || mode === buyNow

/** How many of the goods can be ordered. */
export function rulesOf<Sku extends SkuRecord>(mode: SkuMode<Sku>, goods: PreparedSku<Sku>): QuantityRules {
  const together = tieInCount(goods)
  const rules = ordinaryRules(goods)
  if (isUsual(mode)) return { ...rules, step: together }
  const bounds = mode.bounds?.(goods)
  const most = bounds?.max || bounds?.limitNumber || Infinity
  // A promotion also sells less than a pack. Its limit may even be smaller than a pack.
  const step = together || (goods.min_buy > most ? 1 : goods.min_buy)
  return { ...rules, maxBuy: 0, minBuy: 0, step, ...bounds }
}

/** The least and the greatest quantity that get the offered price; 0 for no limit. */
export function offeredRange<Sku extends SkuRecord>(
  mode: SkuMode<Sku>,
  goods: PreparedSku<Sku>,
): Pick<SpecialTerms, 'least' | 'limit'> {
  if (isUsual(mode)) return isUsedUp(goods) ? { least: 0, limit: 0 } : specialTerms(goods)
  const rules = rulesOf(mode, goods)
  const { min, minBuy, max, maxBuy } = rules
  return { least: min ?? minBuy, limit: max || (isLimited(rules) ? maxBuy : 0) }
}

/** The promotion that decides about the goods of a screen; absent for ordinary goods. */
export const promotionOf = <Sku extends SkuRecord>(rules: SkuRules<Sku> | PromotionReload<Sku>) =>
  'reload' in rules ? rules : undefined
