/*
 * Serves the goods that a customer follows and the footprints of goods viewed, both kept in the
 * shop's remembered lists. The two list routes settle through ownerOf whose goods are meant, while
 * the changes apply to the member or visitor of the call. Stored entries hold skus, so records are
 * worked out anew for each request.
 */
import { addFootprint } from '../../src/features/goods/detailContract.ts'
import {
  deleteFootprints,
  followedGoods,
  unfollowGoods,
  viewedGoods,
  type RememberedFields,
} from '../../src/features/goods/rememberedContract.ts'
import { skuOf, type Sku } from '../catalogue/catalogue.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { customerFor } from '../served/customerFor.ts'
import { recordOf } from './records.ts'
import { soldOf } from './stock.ts'
import { viewerOf } from './viewer.ts'

/** The customer whose goods are requested, and the goods as this customer sees them. */
function ownerOf(call: Call<RememberedFields>) {
  const owner = customerFor(call)
  // member must come after the spread: rights and prices are then the owner's, while the viewer's
  // other fields stay.
  return { ...owner, record: (sku: Sku) => recordOf(sku, { ...viewerOf(call), member: owner }) }
}

export const rememberedRoutes = [
  on(followedGoods, (call) => {
    const { member_id, record } = ownerOf(call)
    const { list, ...counts } = pageOf(call.shop.remembered.followedBy(member_id), call.fields)
    return ok({ ...counts, list: list.map(record) })
  }),
  on(unfollowGoods, ({ fields, member, shop }) => {
    const isDone = shop.remembered.unfollow(member().member_id, Number(fields.goods_id))
    if (!isDone) throw new Refusal('您还没有关注该商品')
    return ok()
  }),

  on(viewedGoods, (call) => {
    const { member_id, record } = ownerOf(call)
    const { list, ...counts } = pageOf(call.shop.remembered.viewedBy(member_id), call.fields)
    // id follows the record, so that it is the footprint's own, which deleteFootprints expects.
    return ok({
      ...counts,
      list: list.map(({ id, sku, time }) => ({
        ...record(sku),
        id,
        browse_time: time,
        sale_num: soldOf(sku.goods),
      })),
    })
  }),
  on(addFootprint, ({ fields, visitor, shop }) => {
    const sku = skuOf(fields.sku_id)
    // A guest, an unknown sku or a mismatched goods_id stores nothing, yet the answer is still ok.
    if (visitor && sku?.goods.goods_id === Number(fields.goods_id))
      shop.remembered.view(visitor.member_id, sku)
    return ok()
  }),
  on(deleteFootprints, ({ fields, member, shop }) => {
    // '3,5' becomes [3, 5]. A missing id becomes [0], which removes nothing, as footprint ids
    // start at 1.
    shop.remembered.forget(member().member_id, (fields.id ?? '').split(',').map(Number))
    return ok()
  }),
]
