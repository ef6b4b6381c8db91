/*
 * Shows packages of goods in three ways: those containing a given item, a single one, and a page
 * of them. `bundlingOf` builds the answer each time, joining the package's prices with the
 * viewer's record of every part, and the routes then select or rename fields.
 */
import { bundlings } from '../../src/features/goods/detailContract.ts'
import { bundlingDetail, bundlingPage } from '../../src/features/promotions/bundling/contract.ts'
import { mainSku, skuOf } from '../catalogue/catalogue.ts'
import {
  packages,
  packagesLeft,
  packagesWith,
  pricesOf,
  type Package,
} from '../catalogue/offers/bundlings.ts'
import { yuanFor } from '../goods/offers.ts'
import { recordOf } from '../goods/records.ts'
import { viewerOf, type Viewer } from '../goods/viewer.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

/** A package as this viewer sees it. Customers who may not buy one of its goods may not buy the package. */
export function bundlingOf(pack: Package, viewer: Viewer) {
  // `parts`, `prices` and `records` share one order, and the index ties them together below.
  // Sorting or filtering one alone would put prices and quantities on the wrong goods. Each part
  // is represented by its main size.
  const { bl_id, name, parts } = pack
  const { prices, reduced, full } = pricesOf(pack)
  const records = parts.map(({ goods }) => recordOf(mainSku(goods), viewer))
  // The first part whose price is hidden or that the viewer may not buy decides for the whole
  // package. If there is none, the first part's `sale_control` stands for all.
  const refusing = records.find(({ sale_control }) => !sale_control.view_price || !sale_control.is_member_by)
  // A single hidden price withholds the right to see any of the package's amounts, since the total
  // and the other prices would give it away.
  const yuan = yuanFor(records.every(({ sale_control }) => sale_control.view_price))
  return {
    bl_id,
    bl_name: name,
    bl_price: yuan(reduced),
    goods_money: yuan(full),
    stock: packagesLeft(pack, viewer.shop),
    sale_control: (refusing ?? records[0])?.sale_control,
    bundling_goods: records.map(
      (
        {
          sku_id,
          sku_name,
          sku_image,
          price,
          unit,
          attr,
          is_medicinal,
          stock,
          sale_control,
          promotion_color,
        },
        index,
      ) => ({
        sku_id,
        sku_name,
        sku_image,
        price,
        unit,
        attr,
        is_medicinal,
        stock,
        sale_control,
        promotion_color,
        promotion_image: sku_image,
        promotion_price: yuan(prices[index] ?? 0),
        num: parts[index]?.num,
      }),
    ),
  }
}

export const bundlingRoutes = [
  on(bundlings, (call) => {
    const sku = skuOf(call.fields.sku_id)
    const viewer = viewerOf(call)
    // An unknown size gives an empty list, not a refusal.
    return ok((sku ? packagesWith(sku.goods) : []).map((pack) => bundlingOf(pack, viewer)))
  }),

  on(bundlingDetail, (call) => {
    const pack = packages.find(({ bl_id }) => bl_id === Number(call.fields.bl_id))
    if (!pack) throw new Refusal('该套餐已下架')
    // Leaves out the id, the stock and the regular total, which the other two routes do send.
    const { bl_name, bl_price, sale_control, bundling_goods } = bundlingOf(pack, viewerOf(call))
    return ok({ bl_name, bl_price, sale_control, bundling_goods })
  }),

  on(bundlingPage, (call) => {
    const viewer = viewerOf(call)
    const { list, ...counts } = pageOf(packages, call.fields)
    const rows = list.map((pack) => {
      // Here the goods go by the name `bundlingGoods`, and the rows sit one level deeper, in
      // `list.data`.
      const { bundling_goods: bundlingGoods, ...terms } = bundlingOf(pack, viewer)
      return { ...terms, bundlingGoods }
    })
    return ok({ ...counts, list: { data: rows } })
  }),
]
