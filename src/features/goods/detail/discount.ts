import { formatCents, toCents } from '@/services/money'
import type { GoodsRecord } from '../detailContract'
import type { PreparedSku } from '../sku/prepareSku'

/** Whether a discount runs that is better than the customer's own price. */
export function hasDiscount({ promotion_type, endsAt, member_price, discount_price }: PreparedSku) {
  const own = toCents(member_price)
  return promotion_type === '1' && endsAt > 0 && !(own > 0 && own <= toCents(discount_price))
}

/** How many units the discount counts for. */
export function discountNote({ goods_limit, is_member_discount }: GoodsRecord) {
  if (is_member_discount === undefined) return '--请登录后查看活动详情'
  if (goods_limit <= 0) return '此商品不限购'
  return Number(is_member_discount) === 0
    ? `限购${goods_limit},售卖${goods_limit}个商品后恢复原价`
    : '已参加优惠活动'
}

/** What a customer card with this price would save for each unit, with two decimals. */
export function cardSaving({ member_price, discount_price }: GoodsRecord, cardPrice: string) {
  const own = toCents(member_price)
  const current = own > 0 && own < toCents(discount_price) ? own : toCents(discount_price)
  const saving = toCents(cardPrice) > 0 ? current - toCents(cardPrice) : 0
  return formatCents(saving > 0 ? saving : 0)
}
