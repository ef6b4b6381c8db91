import type { ShareMessage } from '@/platform/screens'
import type { PromotionGoods } from '../contract'
import type { Promotion } from '../promotion'

/** What a row tells about its goods, besides picture, tag and name. */
export interface RowContent {
  chips?: readonly string[]
  /** Below the name. */
  lines: readonly string[]
  price: string
  otherPrice?: string
  /** Struck through. */
  oldPrice?: string
  /** On one line at the end. */
  maker?: string
  /** Across the foot of the row. */
  foot?: string
}

/** What differs between the screens that list the goods of a promotion. */
export interface ListRules<Goods extends PromotionGoods> {
  promotion: Pick<Promotion<Goods>, 'goodsPage' | 'listRoute' | 'detailRoute' | 'detailQuery'>
  /** The add-on that must be on, and what the user is told when it is off. */
  addon: readonly [name: string, refusal: string]
  /** The place of the adverts above the rows. */
  advert: string
  empty: string
  button: string
  rowOf: (goods: Goods) => RowContent
  /** Visitors are asked to log in before they see the goods. */
  membersOnly?: boolean
  share?: ShareMessage
}

/** The price as the shop has sent it; nothing where it has sent none. */
export const sentPrice = (price: string | number) => (Number(price) > 0 ? `￥${price}` : '')
