import type { MedicineRecord } from '@/features/goods/contract'
import type { Query, ShareMessage } from '@/platform/screens'
import type { addonGate } from '@/services/addonGate'
import type { PromotionGoods } from '../contract'
import type { Promotion } from '../promotion'

/** What a row shows of its goods, besides picture, tag and name. */
export interface RowContent {
  chips?: readonly string[]
  /** Its attributes are shown below the name. */
  medicine?: MedicineRecord
  /** Below the name. */
  lines: readonly string[]
  /** A part of a whole, in per cent. */
  progress?: { text: string; percent: number }
  price: string
  otherPrice?: string
  /** Struck through. */
  oldPrice?: string
  /** On one line at the end. */
  maker?: string
  /** Across the foot of the row. */
  foot?: string
  /** On the button, where it isn't the same for all rows. */
  button?: string
}

/** What differs between the screens that list the goods of a promotion. */
export interface ListRules<Goods extends PromotionGoods> {
  promotion: Pick<Promotion<Goods>, 'goodsPage' | 'listRoute' | 'detailRoute' | 'detailQuery'>
  /** The add-on that must be on, and what the user is told when it is off. */
  addon: Parameters<typeof addonGate>
  /** More fields for the request, from the screen's address. */
  fields?: (query: Query) => object
  /** The place of the adverts above the rows. */
  advert?: string
  empty?: string
  button?: string
  rowOf: (goods: Goods) => RowContent
  /** Visitors are asked to log in before they see the goods. */
  membersOnly?: boolean
  share?: ShareMessage
}

/** The price as the shop has sent it; nothing where it has sent none. */
export const sentPrice = (price: string | number) => (Number(price) > 0 ? `￥${price}` : '')
