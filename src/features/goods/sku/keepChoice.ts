import type { PromotionReload, SkuRecord } from './modes'
import { ordinary, prepareSku, type PreparedSku } from './prepareSku'
import { requestSku } from './requestSku'

/**
 * Goods that were loaded again for a screen, with the specification that the user has chosen there. Most addresses don't
 * name it.
 */
export async function keepChoice<Sku extends SkuRecord>(
  fresh: PreparedSku<Sku>,
  before?: PreparedSku<Sku>,
  promotion?: PromotionReload<Sku>,
): Promise<PreparedSku<Sku>> {
  if (!before || fresh.sku_id === before.sku_id) return fresh
  const { data: sku, timestamp } = await requestSku(before, before.sku_id, promotion)
  const goods_sku_detail = sku && { ...fresh, ...sku }
  const chosen = prepareSku({ data: { goods_sku_detail }, timestamp }, promotion ?? ordinary)
  return { ...fresh, ...(chosen ?? before) }
}
