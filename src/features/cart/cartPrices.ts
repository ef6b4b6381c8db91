import { specialTerms, specialUnits } from '@/features/goods/specialPrice'
import type { CartLine } from './contract'

/** The wholesale price for a quantity. The shop lists them so that the last one reached counts. */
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
