import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import type { GoodsSku } from '../contract'

/** The limits that a promotion sets; 0 for none. */
export interface PromotionBounds {
  min?: number
  max?: number
  /** For each customer; shown next to the quantity. */
  limitNumber?: number
  /** How many the customer's points pay for. */
  payable?: number
}

/** Everything that decides how many of a goods item can be ordered. */
export interface QuantityRules extends PromotionBounds {
  goods: Pick<GoodsSku, 'stock' | 'unit' | 'is_limit' | 'limit_type' | 'purchased_num' | 'bundle_goods'>
  /** How many can be bought, by `limit_type` in an order or by a customer; 0 for no limit. */
  maxBuy: number
  /** Above 1, the goods is sold in multiples of this. */
  minBuy: number
}

/** The rules for a goods item that is bought outside of a promotion. */
export const ordinaryRules = (
  goods: QuantityRules['goods'] & Pick<GoodsSku, 'max_buy' | 'min_buy'>,
): QuantityRules => ({
  goods: { ...goods, unit: goods.unit || '件' },
  maxBuy: goods.max_buy,
  minBuy: goods.min_buy,
})

/** The quantity that a change leads to, and what the user is told. */
interface Change {
  quantity: number
  message?: string
}

/** How many of the goods itself belong to one purchase with its tie-ins. */
export const tieInCount = ({ bundle_goods }: Pick<GoodsSku, 'bundle_goods'>) =>
  bundle_goods?.bundleSaleGoods.find(({ pid }) => pid === 0)?.count

const stepOf = ({ goods, minBuy }: QuantityRules) => tieInCount(goods) || Math.max(minBuy, 1)

const leastOf = ({ minBuy, min = 0 }: QuantityRules) => Math.max(minBuy, min, 1)

/** What the customer may still buy in this order. */
function allowanceOf({ goods, maxBuy }: QuantityRules) {
  const { is_limit, limit_type, purchased_num } = goods
  if (is_limit === 1 && maxBuy > 0) return limit_type === 2 ? maxBuy - purchased_num : maxBuy
  // A single one is a limit in any case.
  return maxBuy === 1 ? 1 : Infinity
}

const mostOf = (rules: QuantityRules) =>
  Math.min(
    rules.goods.stock,
    allowanceOf(rules),
    rules.max || Infinity,
    rules.limitNumber || Infinity,
    rules.payable ?? Infinity,
  )

/** What the customer is told about the goods' limit; empty without one. */
export function limitMessage({ goods, maxBuy, max, limitNumber }: QuantityRules) {
  const { unit, is_limit, limit_type, purchased_num } = goods
  if (is_limit === 1 && maxBuy > 0) {
    if (limit_type === 1) return `该商品每次最多购买${maxBuy}${unit}`
    const bought = purchased_num > 0 ? `，您已购买了${purchased_num}${unit}` : ''
    return `该商品每人限购${maxBuy}${unit}${bought}`
  }
  const each = max || limitNumber
  return each ? `该商品每人限购${each}${unit}` : ''
}

/** How few and how many can be bought, as told next to the quantity. */
export function limitText(least: number, most: number, unit: string) {
  const limits = [least > 1 && `${least}${unit}起售`, most > 0 && `限购${most}${unit}`].filter(Boolean)
  return limits.length ? `(${limits.join('，')})` : ''
}

/** The nearest quantity that can be ordered. The minimum stays even when there are fewer. */
export const fitQuantity = (quantity: number, rules: QuantityRules) =>
  rules.goods.stock ? Math.max(Math.min(Math.trunc(quantity), mostOf(rules)), leastOf(rules)) : 0

/** Why there can't be more. */
function mostMessage(rules: QuantityRules) {
  if (mostOf(rules) === rules.goods.stock) return '库存不足'
  return mostOf(rules) === rules.payable ? '积分不足' : limitMessage(rules)
}

/** Why there can't be fewer. */
function leastMessage(rules: QuantityRules) {
  const least = leastOf(rules)
  return least > 1 ? `该商品${least}${rules.goods.unit}起售` : ''
}

/** A step never leads out of the range, only to the last units in stock. It never takes any away. */
function increase(quantity: number, rules: QuantityRules): Change {
  const { stock } = rules.goods
  const next = quantity + stepOf(rules)
  if (next <= mostOf(rules)) return { quantity: next }
  return {
    quantity: mostOf(rules) === stock ? Math.max(stock, quantity) : quantity,
    message: mostMessage(rules),
  }
}

/** The last units in stock may be less than a step above the least quantity. */
function decrease(quantity: number, rules: QuantityRules): Change {
  const least = Math.max(leastOf(rules), tieInCount(rules.goods) ?? 0)
  if (quantity <= least) return { quantity, message: leastMessage(rules) }
  return { quantity: Math.max(quantity - stepOf(rules), least) }
}

/** The nearest quantity to a typed one. */
export function typeQuantity(typed: number, rules: QuantityRules): Change {
  const quantity = fitQuantity(typed, rules)
  if (quantity === Math.trunc(typed)) return { quantity }
  return { quantity, message: quantity < typed ? mostMessage(rules) : leastMessage(rules) }
}

const onlyPacks = '必须为当前商品起售数量的倍数才能购买'

/** The nearest quantity to a typed one in whole packs, or all that is left. */
export function typePacks(typed: number, rules: QuantityRules): Change {
  const { quantity, message } = typeQuantity(typed, rules)
  const rest = quantity % Math.max(rules.minBuy, 1)
  if (!rest || quantity === rules.goods.stock) return { quantity, message }
  return { quantity: quantity - rest, message: message ?? onlyPacks }
}

function typeMultiple(typed: number, rules: QuantityRules): Change {
  const { minBuy, goods } = rules
  const { quantity, message } = typeQuantity(typed, rules)
  if (minBuy > 1 && quantity % minBuy > 0) {
    return quantity === goods.stock
      ? { quantity, message: '已是最大购买数量' }
      : { quantity: minBuy, message: onlyPacks }
  }
  return { quantity, message }
}

/** Applies a tap on "-" or "+", or a typed number. */
export function changeQuantity(action: StepAction, quantity: number, rules: QuantityRules): Change {
  if (!rules.goods.stock) return { quantity }
  if (action === 'input') return typeMultiple(quantity, rules)
  return action === '+' ? increase(quantity, rules) : decrease(quantity, rules)
}

/** Why this many can't be ordered; `cartNumber` of the goods are in the cart already. */
export function quantityRefusal(quantity: number, rules: QuantityRules, cartNumber = 0) {
  const { goods, maxBuy, min = 0 } = rules
  if (min > goods.stock) return '库存小于最低购买数量'
  if (quantity > goods.stock) return '库存不足'
  if (quantity > allowanceOf(rules)) return limitMessage(rules)
  const isOver = goods.is_limit === 1 && maxBuy > 0 && cartNumber + quantity > maxBuy
  return isOver ? `该商品每人限购${maxBuy}${goods.unit}` : ''
}
