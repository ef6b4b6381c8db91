import type { Route } from '@/services/routeTable'
import type { GoodsRecord } from '../detailContract'
import type { PromotionFields, promotionInfo } from '../promotionContract'
import { ordinaryRules, type QuantityRules } from '../quantity'
import { specialTerms, type SpecialTerms } from '../specialPrice'
import { orderSeeds } from './orderSeeds'
import type { PreparedSku, SkuVariant } from './prepareSku'

/** A goods item with what it has in a promotion. */
export type SkuRecord = GoodsRecord &
  Partial<PromotionFields> & {
    /** Above 0: only a preview, which can't be ordered. */
    preview?: number
    /** The group to join; 0 to start one. */
    group_id?: number
    /** A bale at a fixed price, and what can go into it. */
    bale_id?: number
    activity_sku_ids?: string[]
    /** How many pieces the customer's points pay for, if that is known. */
    payable?: number
  }

/** The record of the screen that opens the selector. */
export type SkuGoods = PreparedSku<SkuRecord>

/** How goods in a promotion get another specification. */
export interface PromotionReload extends SkuVariant<SkuRecord> {
  endpoint: ReturnType<typeof promotionInfo>
  fields: (goods: SkuGoods) => Omit<NonNullable<ReturnType<typeof promotionInfo>['fields']>, 'sku_id'>
  /** Where the user gets when the goods isn't part of the promotion; the home screen unless given. */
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

/** What the selector is opened for. */
export interface SkuMode {
  button: string
  /** What the quantity is called; "购买数量" unless given. */
  quantity?: string
  /** Where the price isn't the one of the goods. */
  offer?: (goods: SkuGoods) => SkuOffer
  /** Why this specification can't be chosen; empty when it can. */
  refusal?: (goods: SkuGoods, sku_id: number) => string
  /** The limits of a promotion. Those of the goods themselves don't count in it. */
  bounds?: (goods: SkuGoods) => Partial<QuantityRules>
  /**
   * Stores the order for the checkout, or sends it: false when the goods have to be loaded again before the next try.
   * Without it, the screen takes over what was chosen.
   */
  order?: (goods: SkuGoods, choice: Choice) => unknown
  checkout?: Route
}

export const joinCart: SkuMode = { button: '加入购物车' }
export const buyNow: SkuMode = {
  button: '立即购买',
  order: (_, choice) => orderSeeds.orderCreateData.set(choice),
  checkout: '/copyPage/order/payment/payment',
}

/** Whether the goods are bought at their usual price, also from the screen of a promotion. */
export const isUsual = (mode: SkuMode) => mode === joinCart || mode === buyNow

/** How many of the goods can be ordered. */
export function rulesOf(mode: SkuMode, goods: SkuGoods): QuantityRules {
  if (isUsual(mode)) return ordinaryRules(goods)
  // An exchange for points may be unlimited.
  const stock = goods.stock < 0 ? 99999 : goods.stock
  return { goods: { ...goods, stock }, maxBuy: 0, minBuy: 0, ...mode.bounds?.(goods) }
}

/** From how many on, and up to how many, they cost what is offered; 0 for any. */
export function offeredRange(mode: SkuMode, goods: SkuGoods): Pick<SpecialTerms, 'least' | 'limit'> {
  if (isUsual(mode)) return specialTerms(goods)
  const { min, minBuy, max, maxBuy } = rulesOf(mode, goods)
  return { least: min ?? minBuy, limit: max || maxBuy }
}

/** The promotion that decides about the goods of a screen; absent for ordinary goods. */
export const promotionOf = <Sku extends SkuRecord>(variant: SkuVariant<Sku> | PromotionReload) =>
  'endpoint' in variant ? variant : undefined
