import type { GoodsSku } from './contract'
import { reducedPrice } from './price'
import { specialTerms, specialUnits } from './specialPrice'

type PricedType = 'default' | 'getfree' | 'seckill' | 'discount' | 'wholesale' | 'bundling'

/** What the price block shows. Amounts are as the shop wrote them; lines that don't apply are empty. */
interface PriceLines {
  main: string
  /** The earlier price, struck through. */
  struck: string
  /** The estimate after coupons. */
  coupon: string
  /** For goods in packages: the price without the package, and the quantity in it. */
  before: string
  count: string
  /** The suggested retail price. */
  market: string
}

export interface PriceOptions {
  /** "bundling" for goods in a package. */
  goodsType?: string
  /** For cart lines: splits the quantity into units with and without discount. */
  needCtrl?: boolean
}

const isPositive = (amount: string) => Number.parseFloat(amount) > 0
const areEqual = (one: string, other: string) => Number.parseFloat(one) === Number.parseFloat(other)
/** An id that may be 0. */
const isGiven = (id: GoodsSku['wholesale_goods_id']) => Number.parseInt(String(id)) >= 0
const yuan = (amount: string) => amount && `￥${amount}`

function typeOf(goods: GoodsSku, goodsType?: string): PricedType {
  const { promotion_label, wholesale_goods_id, is_getfree, get_free_goods } = goods
  if (goodsType === 'bundling') return 'bundling'
  if (promotion_label === 'wholesale' || isGiven(wholesale_goods_id)) return 'wholesale'
  if (promotion_label === 'discount' || promotion_label === 'seckill') return promotion_label
  return is_getfree || get_free_goods?.getFreeGoods.length ? 'getfree' : 'default'
}

/** If the special price covers only a part of the quantity, just the units at the full price are shown. */
function splitPrice(goods: GoodsSku) {
  const { num, price } = goods
  const full = num - specialUnits(num, specialTerms(goods))
  if (full) return { main: yuan(price) + (full < num ? ` x ${full}` : ''), struck: '' }
  const { main, struck } = reducedPrice(goods)
  return { main: yuan(main), struck: yuan(struck) }
}

/** The range of the wholesale prices, and its lower end. */
function wholesalePrice(goods: GoodsSku) {
  const { min_price, max_price } = goods.promotion_info ?? goods
  if (!isPositive(min_price)) return { main: yuan(goods.price), struck: '', lowest: goods.price }
  const isRange = Number.parseFloat(max_price) > Number.parseFloat(min_price)
  const main = yuan(min_price) + (isRange ? ` ~ ${yuan(max_price)}` : '')
  return { main, struck: main === yuan(goods.price) ? '' : yuan(goods.price), lowest: min_price }
}

export function priceLines(goods: GoodsSku, { goodsType, needCtrl }: PriceOptions = {}): PriceLines {
  const { price, promotion_price, coupon_price, join_coupon, market_price, num } = goods
  const none = { struck: '', coupon: '', before: '', count: '' }
  const marketUnless = (inForce: string) =>
    isPositive(market_price) && !areEqual(market_price, inForce) ? yuan(market_price) : ''
  const type = typeOf(goods, goodsType)

  if (type === 'bundling') {
    const before = areEqual(price, promotion_price) ? '' : yuan(price)
    const count = num ? String(num) : ''
    return { ...none, main: yuan(promotion_price), before, count, market: marketUnless(promotion_price) }
  }
  if (type === 'wholesale') {
    const { main, struck, lowest } = wholesalePrice(goods)
    return { ...none, main, struck, market: marketUnless(lowest) }
  }
  const { main, struck } = reducedPrice(goods)
  const takesCoupons = type === 'default' || Number(join_coupon ?? 1) > 0
  const coupon = takesCoupons && isPositive(coupon_price) && !areEqual(coupon_price, main)
  return {
    ...none,
    ...(needCtrl && type === 'discount' ? splitPrice(goods) : { main: yuan(main), struck: yuan(struck) }),
    coupon: coupon ? yuan(coupon_price) : '',
    market: marketUnless(main),
  }
}
