import type { Parameters } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import type { Route } from '@/services/routeTable'
import type { GoodsRecord } from '../detailContract'
import type { SkuGoods, SkuMode, SkuRecord } from '../sku/modes'
import type { SkuVariant } from '../sku/prepareSku'

/** What a screen's endpoint sends. */
type GoodsAnswer = Partial<Pick<GoodsRecord, 'promotion_label' | 'promotion_info' | 'promotion_color'>> & {
  goods_sku_detail?: SkuRecord
}

/** What a tap does: it opens the selector, or runs something else. */
export interface GoodsAction {
  mode?: SkuMode
  /** Visitors needn't log in before the selector opens. */
  forVisitors?: boolean
  run?: () => void
}

/** A button of the action bar. */
export interface ActionButton extends GoodsAction {
  text: string
  /** Shown below the text. */
  price?: string
  disabled?: boolean
}

/** What differs between the screens of ordinary goods and of goods in the promotions. */
export interface GoodsScreenRules extends SkuVariant<SkuRecord> {
  route: Route
  /** The parameters that name the goods, as for `readParameters`. */
  ids: Readonly<Record<string, string>>
  /** Those of them that lead back after a login, and those in shared links. */
  returnIds: readonly string[]
  sharedIds: readonly string[]

  load: (ids: Readonly<Record<string, string>>) => Promise<Reply<GoodsAnswer | undefined>>
  /** Loads the goods whenever the screen shows, not only once. */
  everyShow?: boolean
  /** Tells why a promotion can't be used; the user gets to the ordinary goods. */
  refusal?: (goods: SkuGoods, timestamp: number) => string | undefined
  /** Opens another screen for goods that don't belong on this one, and tells so. */
  leave?: (goods: SkuGoods) => boolean

  /** What a talk with the shop's service is about, besides the goods. */
  topic: (goods: SkuGoods) => Parameters
  /** The greatest quantity of an order, and the multiple that the goods is sold in, where the screen sets them. */
  limits?: (goods: SkuGoods) => { maxBuy: number; minBuy?: number }
  /** A tap on the chosen specification. */
  choose: (goods: SkuGoods) => GoodsAction
  /** Buttons for goods on sale. */
  buttons: (goods: SkuGoods) => ActionButton[]
}
