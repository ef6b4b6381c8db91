import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import type { GoodsSku } from './contract'
import type { GoodsRecord } from './detailContract'

/** Everything that decides how many of a goods item can be ordered. */
export interface QuantityRules {
  goods: Pick<GoodsSku, 'stock' | 'unit'> &
    Partial<Pick<GoodsSku, 'is_limit' | 'limit_type' | 'purchased_num'>>
  /** How many can be bought, by `limit_type` in an order or by a customer; 0 for no limit. */
  maxBuy: number
  /** Above 1, the goods are sold in multiples of this. */
  minBuy: number
  /** "+" and "-" lead to multiples of this; of `minBuy` by default. */
  step?: number
  /** The limits that a promotion sets; 0 for none. */
  min?: number
  max?: number
  /** For each customer; shown next to the quantity. */
  limitNumber?: number
  /** How many the customer's points pay for. */
  payable?: number
}

/** The rules for a goods item that is bought outside of a promotion. Its stock may be a fraction, or oversold. */
export const ordinaryRules = (
  goods: QuantityRules['goods'] & Pick<GoodsSku, 'max_buy' | 'min_buy'>,
): QuantityRules => ({
  goods: { ...goods, unit: goods.unit || '件', stock: Math.max(Math.trunc(goods.stock), 0) },
  maxBuy: goods.max_buy,
  minBuy: goods.min_buy,
})

/** The rules for the cart, even when it is changed from a list. `max_buy` may be left over from a former limit. */
export const cartRules = (goods: Parameters<typeof ordinaryRules>[0]): QuantityRules => ({
  ...ordinaryRules(goods),
  maxBuy: goods.is_limit ? goods.max_buy : 0,
})

/** The rules for combination packages. The app only knows how many are left. Any other limits are up to the shop. */
export const packageRules = (stock: number): QuantityRules => ({
  goods: { stock, unit: '套' },
  maxBuy: 0,
  minBuy: 0,
})

/** The quantity that a change leads to, and what the user is told. */
interface Change {
  quantity: number
  message?: string
}

/** How many of the goods themselves belong to one purchase with their tie-ins. */
export const tieInCount = ({ bundle_goods }: Pick<GoodsRecord, 'bundle_goods'>) =>
  bundle_goods?.bundleSaleGoods.find(({ pid }) => pid === 0)?.count

const packOf = ({ minBuy }: QuantityRules) => Math.max(minBuy, 1)
const stepOf = (rules: QuantityRules) => rules.step || packOf(rules)

export const leastOf = ({ minBuy, min = 0 }: QuantityRules) => Math.max(minBuy, min, 1)

/** A `maxBuy` of 1 is always a limit, even without `is_limit`. */
export const isLimited = ({ goods, maxBuy }: QuantityRules) =>
  maxBuy === 1 || (maxBuy > 0 && goods.is_limit === 1)

/** What the customer has bought before, if the limit is for all of the customer's orders together. */
const boughtBefore = ({ is_limit, limit_type, purchased_num = 0 }: QuantityRules['goods']) =>
  is_limit === 1 && limit_type === 2 ? purchased_num : 0

/** What the customer may still buy in this order. */
const allowanceOf = (rules: QuantityRules) =>
  isLimited(rules) ? Math.max(rules.maxBuy - boughtBefore(rules.goods), 0) : Infinity

export const mostOf = (rules: QuantityRules) =>
  Math.min(
    rules.goods.stock,
    allowanceOf(rules),
    rules.max || Infinity,
    rules.limitNumber || Infinity,
    rules.payable ?? Infinity,
  )

/** What the customer is told about the goods' limit; empty without one. */
function limitMessage(rules: QuantityRules) {
  const { goods, maxBuy, max, limitNumber } = rules
  const { unit, limit_type } = goods
  if (isLimited(rules)) {
    if (limit_type === 1) return `该商品每次最多购买${maxBuy}${unit}`
    const before = boughtBefore(goods)
    const bought = before > 0 ? `，您已购买了${before}${unit}` : ''
    return `该商品每人限购${maxBuy}${unit}${bought}`
  }
  const each = max || limitNumber
  return each ? `该商品每人限购${each}${unit}` : ''
}

/** How few and how many can be bought, as shown next to the quantity. */
export function limitText(least: number, most: number, unit: string) {
  const limits = [least > 1 && `${least}${unit}起售`, most > 0 && `限购${most}${unit}`].filter(Boolean)
  return limits.length ? `(${limits.join('，')})` : ''
}

/** Whether a quantity consists of whole packs. The last ones in stock may be less. */
const isInPacks = (quantity: number, rules: QuantityRules) =>
  quantity % packOf(rules) === 0 || quantity === rules.goods.stock

/** The nearest quantity within the limits. The minimum applies even when fewer are in stock. */
const limit = (quantity: number, rules: QuantityRules) =>
  rules.goods.stock ? Math.max(Math.min(Math.trunc(quantity), mostOf(rules)), leastOf(rules)) : 0

const wholePacks = (quantity: number, rules: QuantityRules) =>
  isInPacks(quantity, rules) ? quantity : quantity - (quantity % packOf(rules))

/** The least quantity from this one up that can be ordered. If there is none, the greatest one. */
export const fitQuantity = (quantity: number, rules: QuantityRules) =>
  wholePacks(limit(Math.ceil(quantity / packOf(rules)) * packOf(rules), rules), rules)

/** Why there can't be more. */
export function mostMessage(rules: QuantityRules) {
  if (mostOf(rules) === rules.goods.stock) return '库存不足'
  return mostOf(rules) === rules.payable ? '积分不足' : limitMessage(rules)
}

/** Why there can't be fewer. */
function leastMessage(rules: QuantityRules) {
  const least = leastOf(rules)
  return least > 1 ? `该商品${least}${rules.goods.unit}起售` : ''
}

/** A step never leads beyond the limit, but may be smaller to take the last units in stock. It never lowers the quantity. */
function increase(quantity: number, rules: QuantityRules): Change {
  const { stock } = rules.goods
  const step = stepOf(rules)
  const next = (Math.floor(quantity / step) + 1) * step
  if (next <= mostOf(rules)) return { quantity: next }
  const takesRest = mostOf(rules) === stock && stock >= leastOf(rules)
  return { quantity: takesRest ? Math.max(stock, quantity) : quantity, message: mostMessage(rules) }
}

/** From a quantity above the limit, a single step leads down to the limit. */
function decrease(quantity: number, rules: QuantityRules): Change {
  const least = leastOf(rules)
  if (quantity <= least) return { quantity, message: leastMessage(rules) }
  const step = stepOf(rules)
  const next = (Math.ceil(quantity / step) - 1) * step
  return { quantity: Math.max(Math.min(next, mostOf(rules)), least) }
}

/** Why a typed number isn't a quantity. */
const mistakeIn = (typed: number) => (typed < 1 ? '购买数量不能小于等于0' : '购买数量须为整数')

/** The nearest quantity to a typed one in whole packs, or all that is left. */
function takeTyped(typed: number, rules: QuantityRules): Change {
  const fitted = limit(typed, rules)
  if (!isInPacks(fitted, rules)) {
    const message = fitted < typed && fitted === mostOf(rules) ? mostMessage(rules) : ''
    return {
      quantity: wholePacks(fitted, rules),
      message: message || '必须为当前商品起售数量的倍数才能购买',
    }
  }
  if (fitted === typed) return { quantity: fitted, message: fitted % rules.minBuy ? '已是最大购买数量' : '' }
  const reason = fitted < Math.trunc(typed) ? mostMessage(rules) : leastMessage(rules)
  return { quantity: fitted, message: reason || mistakeIn(typed) }
}

/** Applies a tap on "-" or "+", or a typed number. */
export function changeQuantity(action: StepAction, quantity: number, rules: QuantityRules): Change {
  if (action === 'input') return takeTyped(quantity, rules)
  return action === '+' ? increase(quantity, rules) : decrease(quantity, rules)
}

/** Applies a tap on a goods card to the quantity in the cart. There, "-" can even remove the last ones. */
export const changeInCart = (action: '-' | '+', quantity: number, rules: QuantityRules): Change =>
  action === '-' && quantity <= leastOf(rules) ? { quantity: 0 } : changeQuantity(action, quantity, rules)

/** Why this many can't be ordered; `cartNumber` of the goods are in the cart already. */
export function quantityRefusal(quantity: number, rules: QuantityRules, cartNumber = 0) {
  const { goods, min = 0 } = rules
  if (min > goods.stock) return '库存小于最低购买数量'
  if (quantity > goods.stock) return '库存不足'
  return cartNumber + quantity > allowanceOf(rules) ? limitMessage(rules) : ''
}
