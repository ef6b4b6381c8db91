/*
 * Describes what flash sales ask of the shop: the slots of the day, the goods of a slot page by
 * page, the record of a goods item, and the order with its check. The sample objects give the
 * answers their shape and the screens their types, so a field changed here reaches both.
 */
import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderCheck, orderEndpoints } from '../../checkout/contract.ts'
import { noGoods } from '../../goods/contract.ts'
import { noGoodsRecord, promotionInfo } from '../../goods/detailContract.ts'
import { detailOf } from '../contract.ts'

/** A flash sale at a time of the day, in seconds after midnight. */
export type SeckillSlot = typeof noSeckillSlot
const noSeckillSlot = { id: 0, seckill_start_time: 0, seckill_end_time: 0 }
/**
 * An answer without a list gets through as undefined. `useSeckillSlots` then decides whether it
 * may replace the slots shown.
 */
export const seckillSlots = endpoint('/seckill/api/seckill/lists', {
  strict: true,
  data: { list: optional([noSeckillSlot]) },
})
export const seckillPage = endpoint('/seckill/api/seckillgoods/page', {
  strict: true,
  fields: typed<PageFields & { seckill_time_id?: number }>(),
  data: pageOf(noGoods),
})

export const seckillOrder = {
  ...orderEndpoints('/seckill/api/ordercreate', {
    seed: typed<{ seckill_id: number; sku_id: number; num: number }>(),
    terms: { seckill_info: { seckill_name: '' } },
  }),
  verify: orderCheck('/seckill/api/ordercreate/verifyareaorstock'),
}

export type SeckillDetail = typeof noSeckillDetail
const noSeckillDetail = { ...noGoodsRecord, seckill_id: 0, seckill_start_time: 0, seckill_end_time: 0 }
/**
 * The id may be text here, as it can come straight from a route.
 */
export const seckillDetail = detailOf(
  '/seckill/api/seckillgoods/detail',
  noSeckillDetail,
  typed<{ seckill_id: number | string }>(),
)
export const seckillInfo = promotionInfo(
  '/seckill/api/seckillgoods/info',
  noSeckillDetail,
  typed<{ seckill_id: number; sku_id: number }>(),
)
