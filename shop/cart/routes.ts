import { cartCalculation, cartGoodsLists, deleteCartLines } from '../../src/features/cart/contract.ts'
import { addBundling } from '../../src/features/goods/detailContract.ts'
import { addToCart, cartCount, cartGoodsNum, cartLists, editCartLine } from '../../src/services/cart.ts'
import { formatCents } from '../../src/services/money.ts'
import { skuOf, type Sku } from '../catalogue/catalogue.ts'
import { tiedTo } from '../catalogue/offers/tieIns.ts'
import { amountOf, checkQuantity } from '../goods/pricing.ts'
import { checkGoods } from '../goods/purchase.ts'
import { recordOf } from '../goods/records.ts'
import { quantityRules, rightTo, termsOf, viewerOf, type Viewer } from '../goods/viewer.ts'
import { billOf } from '../orders/bill.ts'
import { bundlingOf } from '../promotions/bundlings.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { packageOf } from './carts.ts'
import { couponHint, reductionHint } from './hints.ts'

/** Refuses goods that can't be put into this customer's cart at all. */
function checkCartGoods(sku: Sku, viewer: Viewer) {
  checkGoods(sku, viewer)
  if (sku.goods.virtual) throw new Refusal('该商品请直接购买')
  if (tiedTo(sku.goods)) throw new Refusal('该商品须与主商品一起购买')
}

/** Refuses a quantity, and tells which could be put into the cart instead, besides what is there. */
function checkNumber(sku: Sku, num: number, there: number, viewer: Viewer, member_id: number) {
  if (!Number.isInteger(num) || num < 1) throw new Refusal('请输入正确的数量')
  const others = viewer.shop.carts
    .linesOf(member_id)
    .filter((line) => line.sku.goods === sku.goods && line.sku !== sku)
  const beside = others.reduce((sum, line) => sum + line.num, 0)
  const refusal = checkQuantity({ ...quantityRules(sku, viewer), beside }, there + num)
  if (refusal) throw new Refusal(refusal.message, -1, Math.max(refusal.possible - there, 0))
}

/** A salesman fills his cart for the customer that he orders for, at the customer's prices. */
const cartViewer = (call: Call<object>, owner = call.member()): Viewer => ({
  ...viewerOf(call),
  member: call.shop.staff.buyerFor(owner),
})

const idsOf = (text = '') => text.split(',').map(Number)

/** A customer's own cart, or for his salesman the customer's. */
function ownerOf(call: Call<{ member_id?: number | string }>) {
  const member = call.member()
  const { member_id } = call.fields
  if (!member_id || Number(member_id) === member.member_id) return member
  const customer = call.shop.members.find((other) => other.member_id === Number(member_id))
  if (!customer || customer.parent_id !== call.salesman().member_id) throw new Refusal('您没有查看权限')
  return customer
}

const site = { site_id: 1, site_name: 'Velmaro医药商城' }

export const cartRoutes = [
  on(cartCount, ({ member, shop }) => {
    const { member_id } = member()
    return ok(shop.carts.linesOf(member_id).length + shop.carts.setsOf(member_id).length)
  }),

  on(cartLists, ({ member, shop }) =>
    ok(
      shop.carts
        .linesOf(member().member_id)
        .map(({ cart_id, sku, num }) => ({ cart_id, sku_id: sku.sku_id, num })),
    ),
  ),

  on(cartGoodsNum, ({ fields, member, shop }) => {
    const lines = shop.carts.linesOf(member().member_id)
    const own = lines.filter(({ sku }) => sku.goods.goods_id === Number(fields.goods_id))
    return ok(own.reduce((sum, { num }) => sum + num, 0))
  }),

  on(addToCart, (call) => {
    const { fields, shop } = call
    const { member_id } = call.member()
    const sku = skuOf(fields.sku_id)
    if (!sku) throw new Refusal('商品不存在')
    const viewer = cartViewer(call)
    checkCartGoods(sku, viewer)
    const there = shop.carts.lineOf(member_id, sku)?.num ?? 0
    const num = Number(fields.num)
    checkNumber(sku, num, there, viewer, member_id)
    shop.carts.put(member_id, sku, there + num)
    return ok(shop.carts.lineOf(member_id, sku)?.cart_id, { message: '加入购物车成功' })
  }),

  on(editCartLine, (call) => {
    const { fields, shop } = call
    const { member_id } = call.member()
    const line = shop.carts.linesOf(member_id).find(({ cart_id }) => cart_id === Number(fields.cart_id))
    if (!line) throw new Refusal('购物车中没有该商品')
    const viewer = cartViewer(call)
    checkCartGoods(line.sku, viewer)
    checkNumber(line.sku, Number(fields.num), 0, viewer, member_id)
    shop.carts.put(member_id, line.sku, Number(fields.num))
    return ok(line.cart_id)
  }),

  on(addBundling, (call) => {
    const { member_id } = call.member()
    const pack = packageOf(call.fields.id)
    const num = Number(call.fields.num)
    if (!pack || !Number.isInteger(num) || num < 0) throw new Refusal('套餐不存在')
    const { sale_control } = bundlingOf(pack, cartViewer(call))
    if (num && !sale_control?.is_member_by) throw new Refusal(sale_control?.not_buy_msg ?? '')
    if (num > call.shop.stock.of(pack)) throw new Refusal('套餐库存不足')
    call.shop.carts.putPackage(member_id, pack, num)
    return ok()
  }),

  on(deleteCartLines, ({ fields, member, shop }) => {
    const gone = shop.carts.remove(member().member_id, idsOf(fields.cart_id))
    if (!gone) throw new Refusal('购物车中没有该商品')
    return ok(gone)
  }),

  on(cartGoodsLists, (call) => {
    const owner = ownerOf(call)
    const { shop, fields } = call
    const viewer = cartViewer(call, owner)
    const lines = shop.carts
      .linesOf(owner.member_id)
      .filter(({ sku }) => sku.goods.name.includes(fields.keywords ?? ''))
    const rows = lines.map(({ cart_id, sku, num }) => {
      const record = recordOf(sku, viewer)
      return {
        ...record,
        ...site,
        cart_id,
        num,
        is_discount: record.promotion_type === '1' ? 1 : 0,
        join_manjian: record.join_coupon,
        is_sale_control: record.sale_control,
      }
    })
    const bundling = shop.carts.setsOf(owner.member_id).map(({ cart_id, pack, num }) => {
      const { bl_id, bl_name, bl_price, bundling_goods } = bundlingOf(pack, viewer)
      const bundlingGoods = bundling_goods.map(({ sku_id, ...goods }) => ({ ...goods, id: sku_id }))
      return { cart_id, bl_id, bl_name, bl_price, num, bundlingGoods }
    })
    return ok(rows, { bundling })
  }),

  on(cartCalculation, (call) => {
    const ids = idsOf(call.fields.cart_ids)
    const viewer = cartViewer(call)
    const lines = call.shop.carts
      .linesOf(call.member().member_id)
      .filter(({ cart_id, sku }) => ids.includes(cart_id) && rightTo(sku.goods, viewer).view_price)
    const items = lines.map(({ sku, num }) => ({
      goods: sku.goods,
      num,
      amount: amountOf(termsOf(sku, viewer), num),
    }))
    return ok({
      coupon_text: couponHint(items, call.shop.coupons.usableTypes(viewer.member?.member_id)),
      manjian_text: reductionHint(items),
      order: { goods_money: formatCents(billOf(items, {}).money.goods_money) },
    })
  }),
]
