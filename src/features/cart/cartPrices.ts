import { specialTerms, specialUnits } from '@/features/goods/specialPrice'
import { toCents } from '@/services/money'
import type { CartLine } from './contract'

/** The wholesale price for a quantity. The shop lists the prices so that the last one reached applies. */
export const wholesaleTier = ({ promotion_info }: CartLine, quantity: number) =>
  promotion_info?.price_json.findLast(({ num }) => num <= quantity)

/** The price of one unit, and whether it is marked as reduced. */
export function priceDisplayLogic(line: CartLine) {
  const { num, price, discount_price, promotion_label, is_discount } = line
  const isReduced = specialUnits(num, specialTerms(line)) > 0
  const usual = isReduced ? discount_price : price
  if (promotion_label !== 'wholesale') {
    return { priceToDisplay: usual, shouldShowDiscountIcon: isReduced && is_discount > 0 }
  }
  return { priceToDisplay: wholesaleTier(line, num)?.price ?? usual, shouldShowDiscountIcon: true }
}

/** What a line costs, in cents. The app estimates it without asking the shop. */
export function calculateItemTotalPrice(line: CartLine): number {
  const { num, price, discount_price, member_price, promotion_label } = line
  const terms = specialTerms(line)
  if (promotion_label === 'wholesale') {
    const tier = wholesaleTier(line, num)
    if (!tier) return toCents(num >= terms.least ? discount_price : price, num)
    const reduced = tier.limit_num ? Math.min(num, tier.limit_num) : num
    return toCents(tier.price, reduced) + (num > reduced ? toCents(discount_price, num - reduced) : 0)
  }
  if (Number(member_price) > 0 && Number(member_price) < Number(price)) return toCents(member_price, num)
  const special = terms.least ? specialUnits(num, terms) : 0
  return (special && toCents(discount_price, special)) + toCents(price, num - special)
}
