import type { Sku } from '../catalogue/catalogue.ts'
import { Refusal } from '../refusal.ts'
import { rightTo, type Viewer } from './viewer.ts'

/** Refuses goods that this customer can't buy in any quantity. */
export function checkGoods(sku: Sku, viewer: Viewer) {
  checkRight(sku, viewer)
  if (sku.goods.presale) throw new Refusal('预售商品请在预售页面购买')
}

/** Refuses goods that are off the shelves, or that this customer has no right to buy. For presales, this is the only check. */
export function checkRight({ goods }: Sku, viewer: Viewer) {
  const right = rightTo(goods, viewer)
  if (!viewer.member || !right.view_price || !right.is_member_by) throw new Refusal(right.not_buy_msg)
  if (goods.discontinued) throw new Refusal('该商品已下架')
}
