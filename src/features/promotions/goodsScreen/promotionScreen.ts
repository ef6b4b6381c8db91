import type { GoodsScreenRules } from '@/features/goods/detail/screenRules'
import type { PromotionReload, SkuRecord } from '@/features/goods/sku/modes'
import type { PreparedSku } from '@/features/goods/sku/prepareSku'
import { toCents } from '@/services/money'

/** What a goods item costs in a promotion, with the currency. */
export interface PromotionPrices {
  /** What the price is called. */
  name?: string
  price: string
  /** The price outside the promotion. */
  usual?: string
  /** Other prices of the promotion, by their names. */
  others?: { name: string; price: string }[]
}

/** The screen of a goods item in a promotion. */
export interface PromotionScreenRules<Sku extends SkuRecord> extends GoodsScreenRules<Sku> {
  skuRules: PromotionReload<Sku>
  /** The picture of the promotion's tag, in the folder of the app's own pictures, and the text on it. */
  tag: string
  name: string
  /** Shown beside the countdown. */
  words?: (goods: PreparedSku<Sku>) => string
  prices: (goods: PreparedSku<Sku>) => PromotionPrices
  /** Units sold. Without it, the screen doesn't show who pays for the delivery either. */
  sold?: (goods: PreparedSku<Sku>) => number
  /** The attributes are in a row that opens a popup, instead of a list. */
  attributesRow?: boolean
}

/** The usual price next to that of the promotion; both are shown to everybody. */
export const usualPrice = ({ price }: Pick<SkuRecord, 'price'>) => (toCents(price) > 0 ? `￥${price}` : '')

/** For promotions with a single price. */
export const onePrice = (name: string) => (goods: PreparedSku<SkuRecord>) => ({
  name,
  price: `￥${goods.show_price}`,
  usual: usualPrice(goods),
})
