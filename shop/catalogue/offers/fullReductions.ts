import type { Goods } from '../catalogue.ts'
import { typesOf, valueOf } from './couponTypes.ts'

/** What an order gains once it reaches `from`, which is an amount in yuan or a quantity. */
export interface ReductionRule {
  from: number
  /** Yuan off, or the rate left to pay (9.5 for 95 %). */
  off?: number
  rate?: number
  points?: number
  /** How many coupons are given, by the id of their type. */
  coupons?: Record<number, number>
  freeShipping?: boolean
}

export interface FullReduction {
  name: string
  /** The rules go by the quantity, not by the amount. */
  byQuantity?: boolean
  categories: string[]
  rules: ReductionRule[]
}

const fullReductions: FullReduction[] = [
  {
    name: '秋冬常备药满减',
    categories: ['感冒发热', '感冒清热', '止咳平喘', '止咳化痰'],
    rules: [
      { from: 100, off: 10 },
      { from: 300, off: 40, freeShipping: true },
    ],
  },
  {
    name: '消化用药多件多折',
    byQuantity: true,
    categories: ['消化科用药', '脾胃调理'],
    rules: [
      { from: 3, rate: 9.5 },
      { from: 10, rate: 9 },
    ],
  },
  {
    name: '营养保健满额有礼',
    categories: ['营养保健'],
    rules: [{ from: 200, points: 50, coupons: { 7: 2, 9: 1 } }],
  },
  { name: '器械满额包邮', categories: ['医疗器械'], rules: [{ from: 500, freeShipping: true }] },
]

export const fullReductionOf = ({ lowestPrice, categories }: Goods) =>
  lowestPrice
    ? undefined
    : fullReductions.find((reduction) => categories.some(({ name }) => reduction.categories.includes(name)))

/** Sends only the fields for what the rule gives. */
export const ruleOf = ({ from, off, rate, points, coupons, freeShipping }: ReductionRule) => ({
  limit: String(from),
  ...(off && { discount_money: off.toFixed(2) }),
  ...(rate && { discount_ratio: String(rate) }),
  ...(points && { point: String(points) }),
  ...(coupons && {
    coupon: Object.keys(coupons).join(','),
    coupon_data: typesOf(Object.keys(coupons).join(',')).map(valueOf),
    coupon_num: Object.values(coupons),
  }),
  ...(freeShipping && { free_shipping: 1 }),
})

/** The fields of a full reduction that goods and checkouts share. */
export const nameAndKind = ({ name, byQuantity }: FullReduction) => ({
  type: byQuantity ? 1 : 0,
  manjian_name: name,
})
