import type { Reply } from '@/services/endpoint'
import { inquire } from '@/services/request'
import { goodsDetail, goodsInfo } from '../detailContract'
import type { PromotionReload, SkuRecord } from './modes'
import { ordinary, prepareSku, type PreparedSku } from './prepareSku'

/** The shop needn't repeat the id that it was asked for. An empty record means that there is none. */
const withId = <Sku extends object>(reply: Reply<Sku | undefined>, sku_id: number) => ({
  ...reply,
  data: reply.data && Object.keys(reply.data).length ? { ...reply.data, sku_id } : undefined,
})

/** Each size has its own promotion, which the shop only sends with the detail. */
async function ordinarySku(sku_id: number) {
  const [info, detail] = await Promise.all([inquire(goodsInfo, { sku_id }), inquire(goodsDetail, { sku_id })])
  const reply = withId(info, sku_id)
  const data = reply.data && { ...prepareSku(detail, ordinary), ...reply.data }
  return detail.code < 0 ? { ...detail, data: undefined } : { ...reply, data }
}

/** Asks for a specification of the goods, in its promotion if it has one. The shop may name a different one to load. */
export async function requestSku<Sku extends SkuRecord>(
  goods: PreparedSku<Sku>,
  sku_id: number,
  promotion?: PromotionReload<Sku>,
) {
  if (!promotion) return ordinarySku(sku_id)
  const reply = await promotion.reload(goods, sku_id)
  const { data } = reply
  if (data?.type === 'again' && data.sku_id && data.sku_id !== sku_id) {
    return requestSku(goods, data.sku_id, promotion)
  }
  return withId({ ...reply, data: data && 'goods_sku_detail' in data ? data.goods_sku_detail : data }, sku_id)
}
