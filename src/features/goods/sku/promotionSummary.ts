import { priceRight } from '../salesControl'
import { buyNow, joinCart, type SkuGoods, type SkuMode, type SkuOffer } from './modes'

/** What the selector shows of goods in a promotion. Apart from flash sales, everybody sees the price. */
export function promotionSummary(goods: SkuGoods, mode: SkuMode, quantity: number): SkuOffer {
  if (mode.offer) return mode.offer(goods)
  const { price, show_price, discount_price, promotion_type, is_discount = 0, goods_limit, stock } = goods
  const stockLine = `库存：${stock}`
  const right = priceRight(goods, 'detail')
  if (goods.seckill_id && !right.allowed) return { price: `￥${right.refusal}`, lines: [stockLine] }

  const isOrdinary = mode === joinCart || mode === buyNow
  const isReduced = promotion_type === '1' || is_discount > 0
  const ordinaryPrice = isReduced ? discount_price : price
  const rest = quantity - goods_limit
  const restLine = goods_limit > 0 && rest > 0 ? [`原价数量${rest}x${price}`] : []
  return {
    price: `￥${isOrdinary ? ordinaryPrice : show_price}`,
    lines: [...restLine, stockLine],
  }
}
