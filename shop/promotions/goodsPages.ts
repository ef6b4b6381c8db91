/*
 * Lists the goods that take part in a promotion, each list found by its `activity_type` and built
 * for the viewer. Flash sales shift the viewer's time to the chosen slot, and wholesale adds a
 * range of prices; the other two lists share `pageFor`.
 */
import { discountPage } from '../../src/features/promotions/discount/contract.ts'
import { getfreePage } from '../../src/features/promotions/getfree/contract.ts'
import { seckillPage, seckillSlots } from '../../src/features/promotions/seckill/contract.ts'
import { wholesalePage } from '../../src/features/promotions/wholesale/contract.ts'
import { mainSku } from '../catalogue/catalogue.ts'
import { slotAt, slotHours } from '../catalogue/offers/periods.ts'
import { find, recordPage } from '../goods/find.ts'
import { yuanFor } from '../goods/offers.ts'
import { recordOf } from '../goods/records.ts'
import { soldOf } from '../goods/stock.ts'
import { rightTo, termsOf, viewerOf } from '../goods/viewer.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { inFlashSale } from './seckill/record.ts'

/**
 * In seconds, for slots counted from midnight. With slots of 2 hours, id 3 would run from 14400 to
 * 21600. `slotHours` has to divide 24, or the end of the day would belong to no slot.
 */
const slotLength = slotHours * 3600

/** The flash sales of a day. Their ids start at 1. */
const slots = Array.from({ length: 24 / slotHours }, (_, index) => ({
  id: index + 1,
  seckill_start_time: index * slotLength,
  seckill_end_time: (index + 1) * slotLength,
}))

/** The beginning of a flash sale today, in seconds. */
const beginOf = (id: number) => new Date().setHours((id - 1) * slotHours, 0, 0, 0) / 1000

/**
 * Makes a route that differs from its siblings only in endpoint and `activity_type`. The endpoint
 * must have the type of `discountPage`, with its `keyword` field.
 */
const pageFor = (endpoint: typeof discountPage, activity_type: string) =>
  on(endpoint, (call) => {
    const viewer = viewerOf(call)
    return ok(recordPage(find({ activity_type, keyword: call.fields.keyword }, viewer), call.fields, viewer))
  })

/** Lists of the goods in a promotion. */
export const goodsPageRoutes = [
  on(seckillSlots, () => ok({ list: slots })),

  on(seckillPage, (call) => {
    const viewer = viewerOf(call)
    // A missing or zero id falls back to the current slot. `slotAt` counts from 0 and the ids from
    // 1, hence the addition.
    const id = Number(call.fields.seckill_time_id) || slotAt(viewer.now) + 1
    // The prices are those at the time of the flash sale.
    const then = { ...viewer, now: beginOf(id) }
    // Both calls get `then`, so that the goods are chosen and priced for the same moment.
    const { list, ...counts } = recordPage(find({ activity_type: 'seckill' }, then), call.fields, then)
    return ok({ ...counts, list: list.map(inFlashSale) })
  }),

  pageFor(discountPage, 'discount'),
  pageFor(getfreePage, 'getfree'),

  on(wholesalePage, (call) => {
    const viewer = viewerOf(call)
    // Paging comes first, so records are built only for the rows that are sent.
    const { list, ...counts } = pageOf(find({ activity_type: 'wholesale' }, viewer), call.fields)
    return ok({
      ...counts,
      list: list.map(({ goods }) => {
        const sku = mainSku(goods)
        const yuan = yuanFor(Boolean(rightTo(goods, viewer).view_price))
        // Relies on steps with rising quantities and falling prices: 10 units at 900 and 50 at 800
        // give a `min_num` of 10 and prices from 800 to 900. Without steps both prices are the
        // regular one and `min_num` is undefined.
        const { steps = [] } = termsOf(sku, viewer)
        return {
          ...recordOf(sku, viewer),
          min_num: steps[0]?.from,
          min_price: yuan(steps.at(-1)?.price ?? sku.price),
          max_price: yuan(steps[0]?.price ?? sku.price),
          sale_num: soldOf(goods),
        }
      }),
    })
  }),
]
