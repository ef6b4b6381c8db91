import type { GoodsSku } from '../contract'

type Limited = Pick<
  GoodsSku,
  'min_buy' | 'max_buy' | 'stock' | 'unit' | 'is_limit' | 'limit_type' | 'purchased_num'
>

interface Quantity {
  num: number
  /** Why it isn't what was asked for. */
  refusal?: string
}

const stepOf = ({ min_buy }: Limited) => min_buy || 1

function raise(goods: Limited, num: number, steps: number): Quantity {
  const { stock, max_buy, unit, is_limit, limit_type, purchased_num } = goods
  const wanted = num + stepOf(goods) * steps
  // None left doesn't make it an order for nothing.
  if (wanted > stock) return { num: stock || num, refusal: '超出库存' }
  if (is_limit !== 1 || limit_type !== 1 || max_buy <= 0) return { num: wanted }
  const limit = `该商品每人限购${max_buy}${unit}`
  if (purchased_num > 0) return { num, refusal: `${limit}，您已购买了${purchased_num}${unit}` }
  return wanted > max_buy ? { num: max_buy, refusal: limit } : { num: wanted }
}

function lower(goods: Limited, num: number, steps: number): Quantity {
  const step = stepOf(goods)
  if (num <= step) return { num: step, refusal: '最低购买' }
  return { num: Math.max(num - step * steps, step) }
}

/** The quantity after so many steps of the least quantity up or down. */
export const changeBySteps = (goods: Limited, num: number, steps: number): Quantity =>
  steps > 0 ? raise(goods, num, steps) : steps < 0 ? lower(goods, num, -steps) : { num }

/** Why a typed number isn't one that can be had. */
function typedRefusal(step: number, typed: number) {
  if (typed < step) return '最低购买'
  return step > 1 && typed % step > 0 ? '必须为当前商品起售数量的倍数才能购买' : undefined
}

/** The quantity for a typed number, of which only whole steps count. */
export function changeTo(goods: Limited, num: number, typed: number): Quantity {
  const step = stepOf(goods)
  const change = changeBySteps(goods, num, Math.trunc((typed - num) / step))
  return change.refusal || change.num === typed ? change : { ...change, refusal: typedRefusal(step, typed) }
}
