/*
 * Words the hints on how a line's quantity relates to its wholesale tiers, its special price and
 * the least and most that can be bought. `lineTips` puts the purchase rule first, then the
 * promotion messages and the wholesale tips. `bargainPriceMessageNodes` is not among them and has
 * to be called separately. The functions only read the line and share no state, so their order
 * doesn't matter.
 */
import { promotionMessages } from '@/features/goods/cards/goodsMessage'
import { cartRules, mostMessage, mostOf } from '@/features/goods/quantity'
import { priceRight } from '@/features/goods/salesControl'
import { isUsedUp, specialTerms, specialUnits } from '@/features/goods/specialPrice'
import { wholesaleTier } from './cartPrices'
import type { CartLine } from './contract'

const remaining = (count: number, unit: string) => `提示：限购活动您还可购买${count}${unit}`
const exceeded = (limit: number, unit: string) => `提示：您已超过限购数量${limit}${unit}恢复原价`
const tooFew = (what: string, least: string) => `提示：${what}起购数量为${least},小于${least}将不享受折扣`

/** How the wholesale prices apply to the quantity. */
export function wholesalePriceMessageNodes(line: CartLine): string[] {
  const { num, promotion_label, promotion_info, price, unit } = line
  const [first] = promotion_info?.price_json ?? []
  if (promotion_label !== 'wholesale' || !first) return []
  const tier = wholesaleTier(line, num)
  const limit = tier?.limit_num ?? 0
  // The first tier is the lowest, so below its `num` there is no tier at all, and the tip names
  // the quantity to reach.
  if (num < first.num) return [tooFew('当前限购活动', first.num + unit)]
  if (num < limit) return [remaining(limit - num, unit)]
  // Past this line `num` is above the limit, so `num - limit` is at least positive. Without a
  // limit, `limit` is 0 and the function ends here.
  if (!tier || !limit || num === limit) return []
  return [exceeded(limit, unit), `提示：特价￥${tier.price} x${limit}，原价￥${price} x${num - limit}`]
}

/**
 * The conditions are tested independently, and those that fail leave a `false` for the filter to
 * drop. With a limit of 5, 3 units give the 2 that remain, 5 give nothing, and 7 give both the
 * exceeded limit and the split into 5 and 2.
 */
function specialPriceTips(line: CartLine) {
  const { num, unit, price, discount_price } = line
  const terms = specialTerms(line)
  const { least, limit } = terms
  const special = specialUnits(num, terms)
  return [
    !limit && '提示：本特价商品无限制数量',
    num > least && num < limit && remaining(limit - num, unit),
    limit > 0 && num > limit && exceeded(limit, unit),
    special > 0 &&
      special < num &&
      `提示：特价￥${discount_price} x${special}，原价￥${price}x${num - special}`,
  ].filter((tip) => tip !== false)
}

/** How the special price applies to the quantity. */
export function bargainPriceMessageNodes(line: CartLine): string[] {
  // The tip about too small a quantity is added last, whatever `promotion_type` says.
  const { num, unit, promotion_type } = line
  const { least } = specialTerms(line)
  return [
    ...(Number(promotion_type) === 1
      ? isUsedUp(line)
        ? ['提示：现已恢复原价！']
        : specialPriceTips(line)
      : []),
    ...(num < least ? [tooFew('当前商品', least + unit)] : []),
  ]
}

interface LineTip {
  text: string
  isMet: boolean
}

/** Whether the customer can buy this many. It is only a hint: the shop decides when the goods are ordered. */
export function minBuyMessageNodes(line: CartLine): LineTip | undefined {
  const { num, min_buy, unit } = line
  const rules = cartRules(line)
  // The maximum comes first, since a multiple of `min_buy` doesn't help above it.
  if (num > mostOf(rules)) return { isMet: false, text: `提示：${mostMessage(rules)}` }
  // This also keeps a `min_buy` of 0 from the remainder below, which would be `NaN` and read as a
  // broken rule.
  if (min_buy <= 1) return undefined
  return num % min_buy === 0
    ? { isMet: true, text: '提示：符合购买规则！' }
    : { isMet: false, text: `提示：当前起购量为${min_buy}${unit}，必须为${min_buy}的倍数购买！` }
}

/** The hints about the quantity below a line. A customer who may not buy the goods sees none. */
export function lineTips(line: CartLine): LineTip[] {
  if (!priceRight(line, 'price').allowed) return []
  const rule = minBuyMessageNodes(line)
  const notes = [...promotionMessages(line), ...wholesalePriceMessageNodes(line)]
  // Only the purchase rule can be unmet; the notes merely inform, so they count as met.
  return [...(rule ? [rule] : []), ...notes.map((text) => ({ text, isMet: true }))]
}
