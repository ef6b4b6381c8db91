import { toCents } from '@/services/money'
import { initNum } from './cartRows'
import type { CartLine } from './contract'

/** The least quantity for the special price; 0 when there is none. */
export const specialFrom = ({ goods_min }: CartLine) => Number(goods_min ?? 0) || 0

/** The wholesale price for a quantity. The shop lists them so that the last one reached counts. */
export const wholesaleTier = ({ promotion_info }: CartLine, quantity: number) =>
  promotion_info?.price_json.findLast(({ num }) => num <= quantity)

const amount = (price: string, num: number) => (toCents(price) || 0) * num

/** So many units cost the first price, all further ones the second; a `limit` of 0 is none. */
function split(num: number, first: string, limit: number, second: string) {
  const reduced = limit > 0 ? Math.min(num, limit) : num
  return amount(first, reduced) + amount(second, num - reduced)
}

/** What a line costs, in cents. Only the shop's own calculation is shown; this tells what can't be settled. */
export function calculateItemTotalPrice(line: CartLine) {
  const { num, price, discount_price, member_price, promotion_label, goods_limit } = line
  const from = specialFrom(line)
  if (promotion_label === 'wholesale') {
    const tier = wholesaleTier(line, num)
    if (tier) return split(num, tier.price, tier.limit_num, discount_price)
    return amount(initNum(line) >= from ? discount_price : price, num)
  }
  if (toCents(member_price) > 0 && toCents(member_price) < toCents(price)) return amount(member_price, num)
  return from > 0 && num >= from ? split(num, discount_price, goods_limit, price) : amount(price, num)
}

/** The price of one unit, and whether it is marked as reduced. */
export function priceDisplayLogic(line: CartLine) {
  const { price, discount_price, promotion_label, is_discount } = line
  const num = initNum(line)
  const isReduced = num >= specialFrom(line)
  const usual = isReduced ? discount_price : price
  if (promotion_label !== 'wholesale') {
    return { priceToDisplay: usual, shouldShowDiscountIcon: isReduced && is_discount > 0 }
  }
  return { priceToDisplay: wholesaleTier(line, num)?.price ?? usual, shouldShowDiscountIcon: true }
}
