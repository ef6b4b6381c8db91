import type { OrderPromotion } from '@/features/checkout/contract'
import { noReductionRule } from '@/features/goods/detailContract'
import { readAs } from '@/platform/json'
import { formatMoney } from '@/services/money'

type Rule = typeof noReductionRule
type Reduction = NonNullable<NonNullable<OrderPromotion['manjian']>['manjian_info']>

const isGiven = (value: string) => Number(value) > 0

function couponsOf({ coupon, coupon_data, coupon_num }: Rule) {
  if (!coupon) return ''
  return coupon_data
    .map(({ type, discount, money }, index) => {
      const value = type === 'discount' ? `${Number(discount)}折` : `${Number(money)}元`
      return `送${coupon_num[index] ?? 1}张${value}优惠券`
    })
    .join('、')
}

/** What a full reduction brings: what it takes off, the points and the coupons, each as one text, and free freight. */
export function reductionTexts({ type, rule }: Reduction) {
  const rules = typeof rule === 'object' && rule ? Object.values(rule) : []
  const steps = rules.map((step) => {
    const read = readAs(step, noReductionRule)
    const limit = type === 0 ? `${formatMoney(read.limit)}元` : `${Math.trunc(Number(read.limit))}件`
    return { ...read, from: `满${limit}` }
  })

  const collect = (start: string, bring: (step: Rule) => string) => {
    const texts = steps.flatMap((step) => (bring(step) ? [step.from + bring(step)] : []))
    return texts.length ? [start + texts.join('；')] : []
  }
  const free = steps.find(({ free_shipping }) => free_shipping)
  return {
    texts: [
      ...collect('购买可享受', ({ discount_money }) =>
        isGiven(discount_money) ? `减${discount_money}元` : '',
      ),
      ...collect('购物', ({ point }) => (isGiven(point) ? `可得${point}积分` : '')),
      ...collect('购物', couponsOf),
    ],
    freeShipping: free && `购物${free.from}包邮`,
  }
}
