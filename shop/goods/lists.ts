/*
 * Answers requests for lists of goods, for the category tree and filter choices, and for search
 * words. A goods list starts from a set of candidates, passes through find with the request's
 * fields and the viewer, and is then cut to a page. Records are made for the viewer who asks, so
 * two visitors may get different prices for the same goods. The filter choices and the favourites
 * are computed once, when the module loads, and requests share them.
 */
import { categoryTree, goodsChoices } from '../../src/features/goods/categoryContract.ts'
import { componentGoods, goodsPage, recommendedGoods } from '../../src/features/goods/contract.ts'
import {
  defaultSearchWords,
  hotSearchWords,
  suggestedGoods,
} from '../../src/features/goods/searchContract.ts'
import { mainSku, makers } from '../catalogue/catalogue.ts'
import { categoryNodes } from '../catalogue/categories.ts'
import { labelNames } from '../catalogue/table.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { find, goodsFor, onSale, recordPage } from './find.ts'
import { recordOf } from './records.ts'
import { specificationsOf } from './specifications.ts'
import { soldOf } from './stock.ts'
import { viewerOf } from './viewer.ts'

/**
 * Label and brand ids are positions counted from 1, so the third maker has brand_id 3. Reordering
 * labelNames or makers changes the ids that clients send back.
 */
const choices = {
  category: categoryNodes.map(({ category_id, category_name }) => ({ category_id, category_name })),
  labels: labelNames.map((label_name, index) => ({ id: index + 1, label_name })),
  brand: makers.map((brand_name, index) => ({ brand_id: index + 1, brand_name })),
}

/**
 * map makes a new array, so sorting leaves the shared onSale in its own order. The ranking is
 * fixed at load; later sales don't move goods up.
 */
const favourites = onSale
  .map((goods) => ({ goods }))
  .sort((one, other) => soldOf(other.goods) - soldOf(one.goods))
  .slice(0, 36)

/** The goods of a sales-control zone; none when it isn't open to the visitor. */
const goodsInZone = ({ shop, visitor }: Pick<Call, 'shop' | 'visitor'>, id: string) =>
  shop.zones.openTo(visitor).find((zone) => zone.id === Number(id))?.goods ?? []

export const listRoutes = [
  on(goodsPage, (call) => {
    const { fields } = call
    const viewer = viewerOf(call)
    const { controlSales_id } = fields
    // A zone that is unknown or closed to the visitor gives an empty list, not the general range.
    const goods = controlSales_id ? goodsInZone(call, controlSales_id) : goodsFor(fields.coupon)
    // Paging comes first, so that records are built only for the goods on the page.
    const { list, ...counts } = pageOf(find(fields, viewer, goods), fields)
    return ok({
      ...counts,
      list: list.map((found) => {
        const sku = mainSku(found.goods)
        const introduction = found.goods.use
        return { ...recordOf(sku, viewer), ...specificationsOf(sku, viewer.shop), introduction }
      }),
    })
  }),

  on(componentGoods, (call) => {
    const { label_id, sale_control, ...fields } = call.fields
    const viewer = viewerOf(call)
    const found = find(
      { labelsId: label_id, ...fields },
      viewer,
      sale_control ? goodsInZone(call, sale_control) : undefined,
    )
    return ok(recordPage(found, sale_control ? { ...fields, page_size: '0' } : fields, viewer))
  }),

  on(recommendedGoods, (call) => ok(recordPage(favourites, call.fields, viewerOf(call)))),

  on(categoryTree, () => ok(categoryNodes)),
  on(goodsChoices, () => ok(null, choices)),

  on(defaultSearchWords, () => ok({ words: '感冒灵' })),
  on(hotSearchWords, () => ok({ words: '布洛芬,感冒灵,血压计,口罩,枸杞,益生菌,阿莫西林,川贝枇杷膏' })),
  on(suggestedGoods, ({ fields }) => {
    const word = fields.keyword?.trim()
    // An empty word must find nothing; without this test, includes('') would match all goods.
    const found = onSale.filter(({ name, maker }) => word && `${name} ${maker}`.includes(word)).slice(0, 10)
    const list = found.map(({ name, maker }) => ({ goods_name: name, manufactor: maker }))
    return ok(list.length ? { list } : null)
  }),
]
