/*
 * Answers the cart's requests, from the count on the icon to the full list and its totals.
 * Handlers that raise or set a quantity run their checks first and write to `shop.carts` last, so
 * a refusal leaves the cart as it was. The full list joins each line with the goods record as the
 * viewer may see it. The calculation only reads the chosen lines and stores nothing.
 */
import { cartCalculation, cartGoodsLists } from '../../src/features/cart/contract.ts'
import {
  addToCart,
  cartCount,
  cartGoodsNum,
  cartLists,
  deleteCartLines,
  editBundling,
  editCartLine,
} from '../../src/services/cartContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { skuOf } from '../catalogue/catalogue.ts'
import { packagesLeft } from '../catalogue/offers/bundlings.ts'
import { fullReductionOf } from '../catalogue/offers/fullReductions.ts'
import { usualLines } from '../checkout/basket.ts'
import { recordOf } from '../goods/records.ts'
import { specificationsOf } from '../goods/specifications.ts'
import { rightTo, viewerOf } from '../goods/viewer.ts'
import { billOf } from '../orders/bill.ts'
import { bundlingOf } from '../promotions/bundlings.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { customerFor } from '../served/customerFor.ts'
import { addGoods, checkCartGoods, checkNumber } from './adding.ts'
import { packageOf } from './carts.ts'
import { couponHint, reductionHint } from './hints.ts'
import { rebuyRoute } from './rebuy.ts'

/**
 * A missing text gives the list [0]. Cart ids start at 1, so that matches no line.
 */
const idsOf = (text = '') => text.split(',').map(Number)

const site = { site_id: 1, site_name: 'Velmaro医药商城' }

export const cartRoutes = [
  rebuyRoute,

  on(cartCount, ({ member, shop }) => ok(shop.carts.countOf(member().member_id))),

  on(cartLists, ({ member, shop }) =>
    ok(
      shop.carts
        .linesOf(member().member_id)
        .map(({ cart_id, sku, num }) => ({ cart_id, sku_id: sku.sku_id, num })),
    ),
  ),

  on(cartGoodsNum, ({ fields, member, shop }) => {
    // A goods item can be in the cart in several sizes, each on its own line; their quantities are
    // added up.
    const lines = shop.carts.linesOf(member().member_id)
    const own = lines.filter(({ sku }) => sku.goods.goods_id === Number(fields.goods_id))
    return ok(own.reduce((sum, { num }) => sum + num, 0))
  }),

  on(addToCart, (call) => {
    const sku = skuOf(call.fields.sku_id)
    if (!sku) throw new Refusal('商品不存在')
    // Adds to what is already in the cart, unlike editing a line. A missing quantity becomes NaN,
    // which `checkNumber` refuses.
    return ok(addGoods(call, sku, Number(call.fields.num)), { message: '加入购物车成功' })
  }),

  on(editCartLine, (call) => {
    const { fields, shop } = call
    const { member_id } = call.member()
    // Only the member's own lines are searched, so another customer's `cart_id` finds nothing.
    const line = shop.carts.linesOf(member_id).find(({ cart_id }) => cart_id === Number(fields.cart_id))
    // The size is optional in the request, but if given it must be that of the line. A line can't
    // be switched to another size here.
    const isSame = !fields.sku_id || line?.sku.sku_id === Number(fields.sku_id)
    if (!line || !isSame) throw new Refusal('购物车中没有该商品')
    const viewer = viewerOf(call)
    // Also refuses goods that are tied to others. Their quantity follows that of the main goods
    // and can't be set directly.
    checkCartGoods(line.sku, viewer)
    // A line may hold part of a pack. Only an order needs whole ones.
    checkNumber(line.sku, Number(fields.num), 0, viewer, member_id, { pack: 1 })
    // The number is the new total, not an addition, which is why 0 was passed as the quantity
    // already there. It is at least 1 by now, so this never removes the line; `put` also adjusts
    // the goods tied to it.
    shop.carts.put(member_id, line.sku, Number(fields.num))
    return ok(line.cart_id)
  }),

  on(editBundling, (call) => {
    const { member_id } = call.member()
    const pack = packageOf(call.fields.id)
    const num = Number(call.fields.num)
    // Unlike for a line, 0 is allowed here and takes the package out of the cart.
    if (!pack || !Number.isInteger(num) || num < 0) throw new Refusal('套餐不存在')
    const { sale_control } = bundlingOf(pack, viewerOf(call))
    // Not checked for 0, so a customer who may no longer buy a package can still remove it.
    if (num && !sale_control?.is_member_by) throw new Refusal(sale_control?.not_buy_msg ?? '')
    // `packagesLeft` is never below 0, so a removal passes here even when the package is sold out.
    if (num > packagesLeft(pack, call.shop)) throw new Refusal('套餐库存不足')
    call.shop.carts.putPackage(member_id, pack, num)
    return ok()
  }),

  on(deleteCartLines, ({ fields, member, shop }) => {
    // Unknown ids are ignored as long as at least one matches. Tied goods that disappear with
    // their main goods aren't counted, unless their own ids were sent too.
    const gone = shop.carts.remove(member().member_id, idsOf(fields.cart_id))
    if (!gone) throw new Refusal('购物车中没有该商品')
    return ok(gone)
  }),

  on(cartGoodsLists, (call) => {
    // The cart shown belongs to the customer that `customerFor` returns. The viewer is therefore
    // built for that customer and not from the call, so that rights and prices fit the cart's
    // owner.
    const owner = customerFor(call)
    const { shop, fields } = call
    const viewer = viewerOf({ shop, visitor: owner })
    const lines = shop.carts
      .linesOf(owner.member_id)
      .filter(({ sku }) => sku.goods.name.includes(fields.keywords ?? ''))
    // The cart's fields follow the spread record, so `cart_id` and `num` are those of the line
    // whatever the record holds.
    const rows = lines.map(({ cart_id, sku, num }) => {
      const record = recordOf(sku, viewer)
      return {
        ...record,
        ...site,
        cart_id,
        num,
        sku_spec_format: specificationsOf(sku, shop).sku_spec_format,
        is_discount: record.promotion_type === '1' ? 1 : 0,
        join_manjian: fullReductionOf(sku.goods) ? 1 : 0,
        is_sale_control: record.sale_control,
      }
    })
    // Packages are listed whole, whatever the keywords. Their parts carry the size's id as `id`
    // instead of `sku_id`.
    const bundling = shop.carts.setsOf(owner.member_id).map(({ cart_id, pack, num }) => {
      const { bl_id, bl_name, bl_price, stock, bundling_goods } = bundlingOf(pack, viewer)
      const bundlingGoods = bundling_goods.map(({ sku_id, ...goods }) => ({ ...goods, id: sku_id }))
      return { cart_id, bl_id, bl_name, bl_price, stock, num, bundlingGoods }
    })
    return ok(rows, { bundling })
  }),

  on(cartCalculation, (call) => {
    const ids = idsOf(call.fields.cart_ids)
    const viewer = viewerOf(call)
    // Lines whose price the viewer may not see are left out, or the total would give it away.
    const lines = call.shop.carts
      .linesOf(call.member().member_id)
      .filter(({ cart_id, sku }) => ids.includes(cart_id) && rightTo(sku.goods, viewer).view_price)
    const items = usualLines(lines, viewer)
    // The total is billed without a coupon; `couponHint` tries the usable ones on the same items.
    return ok({
      coupon_text: couponHint(items, call.shop.coupons.usableTypes(viewer.member?.member_id)),
      manjian_text: reductionHint(items),
      order: { goods_money: formatCents(billOf(items, {}).money.goods_money) },
    })
  }),
]
