import type { ViewedGoods } from '@/features/goods/rememberedContract'
import { toCents } from '@/services/money'
import { timeStampTurnTime } from '@/services/time'

const badges = {
  member: { picture: 'index/VIP.png', text: '会员价' },
  discount: { picture: 'index/discount.png', text: '折扣' },
}

/** The lower of the price and the member's own, with the badge beside it. */
export function viewedPrice({
  discount_price,
  member_price,
  promotion_type,
}: Pick<ViewedGoods, 'discount_price' | 'member_price' | 'promotion_type'>) {
  const memberPrice = toCents(member_price)
  // A price of 0 means that there is none.
  const price = memberPrice > 0 && memberPrice < toCents(discount_price) ? member_price : discount_price
  const isMemberPrice = memberPrice > 0 && memberPrice === toCents(price)
  const badge = isMemberPrice ? badges.member : Number(promotion_type) === 1 ? badges.discount : undefined
  return { price, badge }
}

/** The days to write above the goods: each above the first one that was looked at then. */
export function dayHeadings(goods: readonly Pick<ViewedGoods, 'browse_time'>[]) {
  const days = goods.map(({ browse_time }) => timeStampTurnTime(browse_time, true).replaceAll('-', '/'))
  return days.map((day, index) => (days.indexOf(day) === index ? day : ''))
}
