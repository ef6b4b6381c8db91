import type { Sku } from '../catalogue/catalogue.ts'
import { tiedTo } from '../catalogue/offers/tieIns.ts'
import { checkQuantity, type QuantityRules } from '../goods/pricing.ts'
import { checkGoods } from '../goods/purchase.ts'
import { quantityRules, viewerOf, type Viewer } from '../goods/viewer.ts'
import type { Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

/** Refuses goods that can't be put into this customer's cart at all. */
export function checkCartGoods(sku: Sku, viewer: Viewer) {
  checkGoods(sku, viewer)
  if (sku.goods.virtual) throw new Refusal('该商品请直接购买')
  if (tiedTo(sku.goods)) throw new Refusal('该商品须与主商品一起购买')
}

/**
 * Refuses to add a quantity to the `there` units in the cart if that isn't allowed. The refusal has the quantity that
 * could be added instead. `rules` replace those of the goods.
 */
export function checkNumber(
  sku: Sku,
  num: number,
  there: number,
  viewer: Viewer,
  member_id: number,
  rules: Partial<QuantityRules> = {},
) {
  if (!Number.isInteger(num) || num < 1) throw new Refusal('请输入正确的数量')
  const others = viewer.shop.carts
    .linesOf(member_id)
    .filter((line) => line.sku.goods === sku.goods && line.sku !== sku)
  const beside = others.reduce((sum, line) => sum + line.num, 0)
  const refusal = checkQuantity({ ...quantityRules(sku, viewer), beside, ...rules }, there + num)
  if (refusal) throw new Refusal(refusal.message, -1, Math.max(refusal.possible - there, 0))
}

/** Adds a quantity to the cart, if it can be bought. Returns the id of the line. */
export function addGoods(call: Call<object>, sku: Sku, num: number) {
  const { carts } = call.shop
  const { member_id } = call.member()
  const viewer = viewerOf(call)
  checkCartGoods(sku, viewer)
  const there = carts.lineOf(member_id, sku)?.num ?? 0
  checkNumber(sku, num, there, viewer, member_id)
  carts.put(member_id, sku, there + num)
  return carts.lineOf(member_id, sku)?.cart_id
}
