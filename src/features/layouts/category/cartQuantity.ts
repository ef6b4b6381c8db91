import { changeQuantity, limitMessage, ordinaryRules, typeQuantity } from '@/features/goods/sku/quantity'
import type { StepAction } from '@/ui/controls/quantity-stepper.vue'

/** "add" is the button of the quantity popup, the others are those of a stepper. */
export type CartAction = StepAction | 'add'

/**
 * What a tap or a typed number makes of a goods item's quantity in the cart, and what the user is told. Only "-" takes
 * it out of the cart.
 */
export function cartQuantity(
  goods: Parameters<typeof ordinaryRules>[0],
  num: number,
  action: CartAction,
  typed = 0,
) {
  const { is_limit, limit_type, max_buy, min_buy, purchased_num, stock } = goods
  const least = Math.max(min_buy, 1)
  const rules = ordinaryRules(goods)

  if (action === '-') return { quantity: num > least ? Math.max(num - least, least) : 0 }
  if (!stock && action === 'add') return { quantity: num, message: '商品已售罄' }
  if (stock < least) return { quantity: num, message: '库存不足' }
  // The cart also takes what isn't a multiple of the minimum.
  if (action === 'input') return typeQuantity(typed, rules)
  // A card doesn't begin a new line for goods that are limited for each customer, once he has bought some.
  const isBegun = is_limit === 1 && limit_type === 2 && max_buy > 0 && purchased_num > 0
  if (action === '+' && !num && isBegun) return { quantity: 0, message: limitMessage(rules) }
  return changeQuantity('+', num, rules)
}
