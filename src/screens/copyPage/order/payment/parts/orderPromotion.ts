/*
 * Turns the steps of a full reduction into sentences, one for each kind of benefit, with the steps
 * that bring it joined in the order of the rule.
 */
import type { OrderPromotion } from '@/features/checkout/contract'
import { couponGifts, thresholdOf } from '@/features/goods/detail/reductionTexts'
import { noReductionRule } from '@/features/goods/detailContract'
import { readAs } from '@/platform/json'

type Rule = typeof noReductionRule
type Reduction = NonNullable<NonNullable<OrderPromotion['manjian']>['manjian_info']>

const isGiven = (value: string) => Number(value) > 0

/** What a full reduction brings: what it takes off, the points and the coupons, each as one text, and free freight. */
export function orderReduction({ type, rule }: Reduction) {
  // The rule can be an object keyed by threshold or an array; its keys are dropped. Anything else
  // counts as no steps.
  const rules = typeof rule === 'object' && rule ? Object.values(rule) : []
  const steps = rules.map((step) => {
    const read = readAs(step, noReductionRule)
    return { ...read, from: thresholdOf(type, read) }
  })

  const collect = (start: string, bring: (step: Rule) => string) => {
    // bring runs twice for a step, so it must have no side effects. A benefit that no step brings
    // adds no sentence.
    const texts = steps.flatMap((step) => (bring(step) ? [step.from + bring(step)] : []))
    return texts.length ? [start + texts.join('；')] : []
  }
  // The first step with free freight counts, so the steps should come in ascending order.
  const free = steps.find(({ free_shipping }) => free_shipping)
  return {
    texts: [
      ...collect('购买可享受', ({ discount_money }) =>
        isGiven(discount_money) ? `减${discount_money}元` : '',
      ),
      ...collect('购物', ({ point }) => (isGiven(point) ? `可得${point}积分` : '')),
      ...collect('购物', (step) => (step.coupon ? couponGifts(step).join('、') : '')),
    ],
    freeShipping: free && `购物${free.from}包邮`,
  }
}
