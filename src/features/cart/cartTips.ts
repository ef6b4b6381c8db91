import { specialFrom, wholesaleTier } from './cartPrices'
import { initNum } from './cartRows'
import type { CartLine } from './contract'

const remaining = (count: number, unit: string) => `提示：限购活动您还可购买${count}${unit}`
const exceeded = (limit: number, unit: string) => `提示：您已超过限购数量${limit}${unit}恢复原价`
const tooFew = (what: string, least: string) => `提示：${what}起购数量为${least},小于${least}将不享受折扣`

/** How the wholesale prices apply to the quantity. */
export function wholesalePriceMessageNodes(line: CartLine): string[] {
  const { promotion_label, promotion_info, price, unit } = line
  const [first] = promotion_info?.price_json ?? []
  if (promotion_label !== 'wholesale' || !first) return []
  const num = initNum(line)
  const tier = wholesaleTier(line, num)
  const limit = tier?.limit_num ?? 0
  if (num < first.num) return [tooFew('当前限购活动', first.num + unit)]
  if (num < limit) return [remaining(limit - num, unit)]
  if (!tier || !limit || num === limit) return []
  return [exceeded(limit, unit), `提示：特价￥${tier.price} x${limit}，原价￥${price} x${num - limit}`]
}

function specialPriceLimit(
  { goods_limit, unit, price, discount_price }: CartLine,
  num: number,
  from: number,
) {
  if (!goods_limit) return ['提示：本特价商品无限制数量']
  if (num > from && num < goods_limit) return [remaining(goods_limit - num, unit)]
  if (num <= goods_limit) return []
  return [
    exceeded(goods_limit, unit),
    `提示：特价￥${discount_price} x${goods_limit}，原价￥${price}x${num - goods_limit}`,
  ]
}

/** How the special price applies to the quantity. */
export function bargainPriceMessageNodes(line: CartLine): string[] {
  const num = initNum(line)
  const from = specialFrom(line)
  const isUsedUp = Number(line.is_member_discount ?? 0) > 0
  const limit = isUsedUp ? ['提示：现已恢复原价！'] : specialPriceLimit(line, num, from)
  return [
    ...(Number(line.promotion_type) === 1 ? limit : []),
    ...(num < from ? [tooFew('当前商品', from + line.unit)] : []),
  ]
}

/** Whether the quantity fits goods that are sold in multiples. The shop decides about it with the order. */
export function minBuyMessageNodes(line: CartLine) {
  const { min_buy, unit } = line
  if (min_buy <= 1) return undefined
  const isMet = initNum(line) % min_buy === 0
  const broken = `提示：当前起购量为${min_buy}${unit}，必须为${min_buy}的倍数购买！`
  return { isMet, text: isMet ? '提示：符合购买规则！' : broken }
}
