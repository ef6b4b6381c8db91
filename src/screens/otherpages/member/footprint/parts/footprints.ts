import { paysOwnPrice, priceInForce } from '@/features/goods/price'
import type { ViewedGoods } from '@/features/goods/rememberedContract'
import { timeStampTurnTime } from '@/services/time'

const badges = {
  member: { picture: 'index/VIP.png', text: '会员价' },
  discount: { picture: 'index/discount.png', text: '折扣' },
}

/** The price in force, with the badge beside it. */
export function viewedPrice(goods: Pick<ViewedGoods, 'discount_price' | 'member_price' | 'promotion_type'>) {
  const reduced = Number(goods.promotion_type) === 1 ? badges.discount : undefined
  return { price: priceInForce(goods), badge: paysOwnPrice(goods) ? badges.member : reduced }
}

/** The days to write above the goods: each above the first one that was looked at then. */
export function dayHeadings(goods: readonly Pick<ViewedGoods, 'browse_time'>[]) {
  const days = goods.map(({ browse_time }) => timeStampTurnTime(browse_time, true).replaceAll('-', '/'))
  return days.map((day, index) => (days.indexOf(day) === index ? day : ''))
}
