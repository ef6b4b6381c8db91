import type { PromotionReload, SkuRecord } from './modes'
import { ordinary, prepareSku, type PreparedSku } from './prepareSku'
import { requestSku } from './requestSku'

/**
 * Goods that were loaded again for a screen, with the specification that the user has chosen there. Most addresses don't
 * name it. A choice that the user makes meanwhile wins.
 */
export async function keepChoice<Sku extends SkuRecord>(
  fresh: PreparedSku<Sku>,
  choice: () => PreparedSku<Sku> | undefined,
  promotion?: PromotionReload<Sku>,
): Promise<PreparedSku<Sku>> {
  const before = choice()
  if (!before || fresh.sku_id === before.sku_id) return fresh
  const { data: sku, timestamp } = await requestSku(before, before.sku_id, promotion)
  const now = choice()
  if (now && now !== before) return now
  const goods_sku_detail = sku && { ...fresh, ...sku }
  const chosen = prepareSku({ data: { goods_sku_detail }, timestamp }, promotion ?? ordinary)
  return { ...fresh, ...(chosen ?? before) }
}
