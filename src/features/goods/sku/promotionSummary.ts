import { priceRight } from '../salesControl'
import type { SkuGoods, SkuMode, SkuOffer } from './modes'

/** What the selector shows of goods in a promotion. Apart from flash sales, everybody sees the price. */
export function promotionSummary(goods: SkuGoods, mode: SkuMode): SkuOffer {
  if (mode.offer) return mode.offer(goods)
  const { seckill_id, show_price, stock } = goods
  const right = priceRight(goods, 'detail')
  const price = seckill_id && !right.allowed ? right.refusal : show_price
  return { price: `￥${price}`, lines: [`库存：${stock}`] }
}
