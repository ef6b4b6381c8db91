import { formatCents, toCents } from '../../src/services/money.ts'
import type { Goods } from '../catalogue/catalogue.ts'
import { covers, savingOf, type CouponType } from '../catalogue/offers/couponTypes.ts'
import { fullReductionOf, type ReductionRule } from '../catalogue/offers/fullReductions.ts'

/** Adds up carts and orders. Amounts are in cents. */

/** Goods, and what they cost before anything is taken off. */
export interface Item {
  goods: Goods
  num: number
  amount: number
  /** Sold at a price that an offer has set. Full reductions don't apply then, and coupons only with `takesCoupons`. */
  isFixed?: boolean
  takesCoupons?: boolean
}

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
const amountOf = (items: Item[]) => sum(items.map(({ amount }) => amount))

/** The full reductions that goods take part in, each with the rule that they have reached and the next one. */
export function reductionsFor(items: Item[]) {
  const reductionOf = ({ goods, isFixed }: Item) => (isFixed ? undefined : fullReductionOf(goods))
  const reductions = new Set(items.map(reductionOf).filter((reduction) => reduction !== undefined))
  return [...reductions].map((reduction) => {
    const counts = (item: Item) => reductionOf(item) === reduction
    const taking = items.filter(counts)
    /** In yuan or pieces, as the rules are. */
    const total = reduction.byQuantity ? sum(taking.map(({ num }) => num)) : amountOf(taking) / 100
    const reached = reduction.rules.filter(({ from }) => from <= total).at(-1)
    const next = reduction.rules.find(({ from }) => from > total)
    return { reduction, counts, total, reached, next }
  })
}

const reducedBy = ({ off, rate = 10 }: ReductionRule, amount: number) =>
  Math.min(off ? toCents(off) : Math.round(amount * (1 - rate / 10)), amount)

/** The amount that the goods still lack for a coupon; absent if it applies to none of them. */
export function lackingFor(coupon: CouponType, items: Item[]): number | undefined {
  const amount = amountOf(items.filter(countsFor(coupon)))
  return amount ? Math.max(coupon.atLeast - amount, 0) : undefined
}

const countsFor =
  (coupon: CouponType) =>
  ({ goods, isFixed, takesCoupons }: Item) =>
    (!isFixed || takesCoupons === true) && covers(coupon, goods)

/** A point is worth a cent, and points may pay for this share of the goods. */
const pointRate = 0.1

/** Everything besides the goods that changes the bill. */
export interface Means {
  coupon?: CouponType
  /** All points that the customer has, and whether they are used. */
  points?: number
  usesPoints?: boolean
  /** The customer's balance, if it is used. */
  balance?: number
  /** The freight is free once the goods cost `freeFrom`. */
  freight?: { price: number; freeFrom: number }
  /** The price of a customer card that is bought with the goods. */
  card?: number
  /** The price of traded-up goods. They are chosen last, so they change nothing but the sum. */
  tradeUps?: number
  /** An invoice: its tax in percent of the goods, and what it costs to send. */
  invoice?: { rate: number; postage: number }
  /** The deposit of a presale, which is all that is paid now, and how much of the sum it covers. */
  deposit?: { amount: number; worth: number }
}

export type Money = ReturnType<typeof billOf>['money']

export function billOf(items: Item[], means: Means) {
  const { coupon, points = 0, usesPoints, balance = 0, freight, card = 0, tradeUps = 0, deposit } = means
  const shares = items.map((item) => ({ item, left: item.amount }))

  /** Takes a discount off the goods to which it applies, from each its share. */
  function take(discount: (amount: number) => number, counts: (item: Item) => boolean = () => true) {
    const counting = shares.filter(({ item }) => counts(item))
    const amount = sum(counting.map(({ left }) => left))
    const saving = discount(amount)
    let before = 0
    for (const share of counting) {
      const after = before + share.left
      // Rounded sums, so that the shares add up to the discount.
      if (amount) share.left -= Math.round((saving * after) / amount) - Math.round((saving * before) / amount)
      before = after
    }
    return saving
  }

  const reductions = reductionsFor(items)
  const goods_money = amountOf(items)
  const promotion_money = sum(
    reductions.map(({ reached, counts }) =>
      reached ? take((amount) => reducedBy(reached, amount), counts) : 0,
    ),
  )
  const coupon_money =
    coupon && lackingFor(coupon, items) === 0
      ? take((amount) => savingOf(coupon, amount), countsFor(coupon))
      : 0
  const max_usable_point = Math.floor(Math.min(points, sum(shares.map(({ left }) => left)) * pointRate))
  const point_money = usesPoints ? take(() => max_usable_point) : 0

  const isFreightFree =
    !freight ||
    goods_money >= freight.freeFrom ||
    reductions.some(({ reached }) => reached?.freeShipping) ||
    items.every(({ goods }) => goods.freeShipping)
  const delivery_money = isFreightFree ? 0 : freight.price
  const goodsLeft = goods_money - promotion_money - coupon_money - point_money
  const { rate = 0, postage: invoice_delivery_money = 0 } = means.invoice ?? {}
  const invoice_money = Math.round((goodsLeft * rate) / 100)
  const order_money = goodsLeft + delivery_money + card + invoice_money + invoice_delivery_money
  const dueNow = deposit?.amount ?? order_money
  const balance_money = Math.min(balance, dueNow)
  return {
    money: {
      goods_money: goods_money + tradeUps,
      promotion_money,
      coupon_money,
      point_money,
      delivery_money,
      member_card_money: card,
      invoice_money,
      invoice_delivery_money,
      order_money: order_money + tradeUps,
      balance_money,
      pay_money: dueNow - balance_money + tradeUps,
      final_money: deposit ? Math.max(order_money - deposit.worth, 0) : 0,
    },
    max_usable_point,
    /** What is paid for each of the items in the end. */
    paid: shares.map(({ left }) => left),
  }
}

/** As the app gets it. */
export const inYuan = (money: Money) => ({
  goods_money: formatCents(money.goods_money),
  promotion_money: formatCents(money.promotion_money),
  coupon_money: formatCents(money.coupon_money),
  point_money: formatCents(money.point_money),
  delivery_money: formatCents(money.delivery_money),
  member_card_money: formatCents(money.member_card_money),
  invoice_money: formatCents(money.invoice_money),
  invoice_delivery_money: formatCents(money.invoice_delivery_money),
  order_money: formatCents(money.order_money),
  balance_money: formatCents(money.balance_money),
  pay_money: formatCents(money.pay_money),
  final_money: formatCents(money.final_money),
})
