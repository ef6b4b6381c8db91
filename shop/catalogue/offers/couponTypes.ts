import { formatCents, toCents } from '../../../src/services/money.ts'
import type { Goods } from '../catalogue.ts'
import { currentRun } from './periods.ts'

/** A kind of coupon that customers can receive. Amounts are in cents. */
export interface CouponType {
  coupon_type_id: number
  name: string
  /** The amount off, or the rate left to pay (9.5 for 95 %) and the most it saves (0 for no limit). */
  value: { money: number } | { rate: number; limit: number }
  /** The least order amount. */
  atLeast: number
  /** The categories or makers for which it can be used; all goods if absent. */
  only?: string[]
  /** How many there are, how many were gone at the shop's start, and how many a customer may have (0 for no limit). */
  count: number
  gone: number
  each: number
  /** Valid for `term` days from the receipt. Without `term`, until the end of the current run of `days` days. */
  term?: number
  days?: number
}

type Row = Partial<CouponType> & Pick<CouponType, 'name' | 'value'>

const off = (yuan: number) => ({ money: toCents(yuan) })
const rate = (left: number, limit = 0) => ({ rate: left, limit: toCents(limit) })

const rows: Row[] = [
  { name: '全场满减券', value: off(30), atLeast: toCents(300) },
  { name: '大单采购券', value: off(120), atLeast: toCents(1000), days: 7 },
  { name: '感冒用药券', value: off(12), atLeast: toCents(100), only: ['感冒发热', '感冒清热'] },
  { name: '饮片折扣券', value: rate(9, 50), atLeast: toCents(200), only: ['中药饮片'], term: 7 },
  { name: '器械折扣券', value: rate(9.5, 100), only: ['医疗器械'], each: 2 },
  { name: '岚川制药品牌券', value: off(25), atLeast: toCents(200), only: ['岚川制药'], term: 15 },
  { name: '新客无门槛券', value: off(5), each: 1, term: 30 },
  { name: '周末无门槛券', value: off(10.5), count: 200, gone: 200 },
  { name: '营养保健券', value: rate(8.8, 30), atLeast: toCents(99), only: ['营养保健'], days: 3 },
  { name: '限时闪购券', value: off(15), atLeast: toCents(150), count: 50, gone: 46, days: 1 },
  {
    name: '心脑血管用药券',
    value: off(20),
    atLeast: toCents(180),
    only: ['心脑血管用药', '心脑血管中药'],
    each: 3,
  },
  { name: '云汀本草品牌券', value: rate(9.2), only: ['云汀本草'], each: 0 },
  { name: '年终采购券', value: off(260), atLeast: toCents(3000), count: 300, gone: 300, days: 14 },
]

export const couponTypes: CouponType[] = rows.map((row, index) => ({
  atLeast: 0,
  count: 1000,
  gone: 37 * index,
  each: 1,
  ...row,
  coupon_type_id: index + 1,
}))

/** The types with these ids, which are joined by ",". */
export const typesOf = (ids = '') =>
  ids.split(',').flatMap((id) => couponTypes.filter(({ coupon_type_id }) => coupon_type_id === Number(id)))

/** The midnight at which a coupon without `term` ends, in seconds. */
export function endOf({ coupon_type_id, days = 30 }: CouponType, now: number) {
  const { end } = currentRun(now, { hours: days * 24, shift: 5 * coupon_type_id })
  return new Date(end * 1000).setHours(23, 59, 59, 0) / 1000
}

/** Whether a coupon can be used for a goods item. */
export const covers = ({ only }: CouponType, { lowestPrice, maker, categories }: Goods) =>
  !lowestPrice &&
  (!only || [maker, ...categories.map(({ name }) => name)].some((name) => only.includes(name)))

/** What a coupon takes off the amount of the goods for which it can be used. */
export const savingOf = ({ value }: CouponType, amount: number) =>
  'money' in value
    ? Math.min(value.money, amount)
    : Math.min(Math.round(amount * (1 - value.rate / 10)), value.limit || Infinity)

/** What a unit costs in the smallest order for which a coupon can be used. */
export function unitPriceWith(type: CouponType, price: number, pack: number) {
  const num = Math.max(Math.ceil(type.atLeast / price / pack), 1) * pack
  return Math.round(price - savingOf(type, price * num) / num)
}

/** The value of a coupon, as it is sent to the app. */
export const valueOf = ({ name, value, atLeast }: CouponType) => ({
  coupon_name: name,
  ...('money' in value
    ? { type: 'reward', money: formatCents(value.money), discount: '0.00', discount_limit: '0.00' }
    : {
        type: 'discount',
        money: '0.00',
        discount: value.rate.toFixed(2),
        discount_limit: formatCents(value.limit),
      }),
  at_least: formatCents(atLeast),
})
