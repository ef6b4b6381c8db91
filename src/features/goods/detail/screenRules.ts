import type { Parameters } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import type { Route } from '@/services/routeTable'
import type { GoodsRecord } from '../detailContract'
import type { PromotionReload, SkuMode, SkuRecord } from '../sku/modes'
import type { PreparedSku, SkuRules } from '../sku/prepareSku'

/** What a screen's endpoint sends. */
type GoodsAnswer<Sku> = Partial<
  Pick<GoodsRecord, 'promotion_label' | 'promotion_info' | 'promotion_color'>
> & {
  goods_sku_detail?: Sku
}

/** What a tap does: it opens the selector, or runs something else. */
export interface GoodsAction<Sku extends SkuRecord = SkuRecord> {
  mode?: SkuMode<Sku>
  /** For goods bought in groups: the group to join, or 0 to start one. It applies until the selector closes. */
  group_id?: number
  /** Visitors needn't log in first. */
  forVisitors?: boolean
  /** Resolves with false when the goods have to be loaded again before the next try. */
  run?: () => unknown
}

/** A button of the action bar. */
export interface ActionButton<Sku extends SkuRecord = SkuRecord> extends GoodsAction<Sku> {
  text: string
  /** Shown below the text. */
  price?: string
  disabled?: boolean
}

/** How a customer reaches the shop's service from a goods screen. */
interface ServiceRules<Goods> {
  /** What the chat is about. */
  topic: (goods: Goods) => Parameters
  /** A page outside of the app comes before the shop's own chat. */
  pageFirst?: boolean
  /** After logging in, a visitor comes back to the ordinary screen of the goods, not to the promotion's. */
  leavesPromotion?: boolean
}

/** What differs between the screens of ordinary goods and of goods in the promotions. */
export interface GoodsScreenRules<Sku extends SkuRecord = SkuRecord> {
  route: Route
  /** The parameters that name the goods, as for `readParameters`. */
  ids: Readonly<Record<string, string>>
  /** Which of these parameters lead back after a login, and which are in shared links. */
  returnIds: readonly string[]
  sharedIds: readonly string[]

  load: (ids: Readonly<Partial<Record<string, string>>>) => Promise<Reply<GoodsAnswer<Sku> | undefined>>
  /** Which price, stock and end apply here. */
  skuRules: SkuRules<Sku> | PromotionReload<Sku>
  /** What the user is told when the promotion isn't running, before the ordinary goods screen opens. */
  over?: (goods: PreparedSku<Sku>, timestamp: number) => string
  /** Opens the right screen for goods that don't belong on this one, and returns true then. */
  leave?: (goods: PreparedSku<Sku>) => boolean

  service: ServiceRules<PreparedSku<Sku>>
  /** A tap on the chosen specification. */
  choose: (goods: PreparedSku<Sku>) => GoodsAction<Sku>
  /** Buttons for goods on sale. */
  buttons: (goods: PreparedSku<Sku>) => ActionButton<Sku>[]
}
