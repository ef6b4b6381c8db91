import type { Reply } from '@/services/endpoint'
import { request } from '@/services/request'
import { goodsInfo } from '../detailContract'
import type { PromotionReload, SkuRecord } from './modes'
import type { PreparedSku } from './prepareSku'

/** The shop needn't repeat the id that it was asked for. An empty record is none. */
const withId = <Sku extends object>(reply: Reply<Sku | undefined>, sku_id: number) => ({
  ...reply,
  data: reply.data && Object.keys(reply.data).length ? { ...reply.data, sku_id } : undefined,
})

/** Asks for a specification of the goods, in its promotion if it has one. The shop may name another one to load instead. */
export async function requestSku<Sku extends SkuRecord>(
  goods: PreparedSku<Sku>,
  sku_id: number,
  promotion?: PromotionReload<Sku>,
) {
  if (!promotion) return withId(await request(goodsInfo, { sku_id }), sku_id)
  const reply = await promotion.reload(goods, sku_id)
  const { data } = reply
  if (data?.type === 'again' && data.sku_id && data.sku_id !== sku_id) {
    return requestSku(goods, data.sku_id, promotion)
  }
  return withId({ ...reply, data: data && 'goods_sku_detail' in data ? data.goods_sku_detail : data }, sku_id)
}
