import type { PromotionReload, SkuGoods } from './modes'
import { ordinary, prepareSku } from './prepareSku'
import { requestSku } from './requestSku'

/**
 * Goods that were loaded again for a screen, with the specification that the user has chosen there. Most addresses don't
 * name it.
 */
export async function keepChoice<Goods extends SkuGoods>(
  fresh: Goods,
  before?: SkuGoods,
  promotion?: PromotionReload,
): Promise<Goods> {
  if (!before || fresh.sku_id === before.sku_id) return fresh
  const { data: sku, timestamp } = await requestSku(before, before.sku_id, promotion)
  const goods_sku_detail = sku?.sku_id ? { ...fresh, ...sku } : undefined
  const chosen = prepareSku({ data: { goods_sku_detail }, timestamp }, promotion ?? ordinary)
  return { ...fresh, ...(chosen ?? before) }
}
