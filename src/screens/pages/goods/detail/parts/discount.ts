import { formatCents, toCents } from '@/services/money'
import type { GoodsRecord } from '@/features/goods/detailContract'
import { paysOwnPrice, priceInForce } from '@/features/goods/price'
import type { PreparedSku } from '@/features/goods/sku/prepareSku'

/** Whether a discount runs that is better than the customer's own price. */
export const hasDiscount = (goods: PreparedSku) =>
  goods.promotion_type === '1' && goods.endsAt > 0 && !paysOwnPrice(goods)

/** How many units the discount applies to. */
export function discountNote({ goods_limit, is_member_discount }: GoodsRecord) {
  if (is_member_discount === undefined) return '--请登录后查看活动详情'
  if (goods_limit <= 0) return '此商品不限购'
  return Number(is_member_discount) === 0
    ? `限购${goods_limit},售卖${goods_limit}个商品后恢复原价`
    : '已参加优惠活动'
}

/** What a customer card with this price would save for each unit, with two decimals. */
export function cardSaving(goods: GoodsRecord, cardPrice: string) {
  const saving = toCents(cardPrice) > 0 ? toCents(priceInForce(goods)) - toCents(cardPrice) : 0
  return formatCents(saving > 0 ? saving : 0)
}
