import { formatMoney } from '@/services/money'
import type { FullReduction } from '../detailContract'

type Rule = FullReduction['rule_json'][number]

/** The amount or quantity from which a rule applies. */
export const thresholdOf = (type: FullReduction['type'], { limit }: Rule) =>
  `满${type === 0 ? `${formatMoney(limit)}元` : `${Math.trunc(Number(limit))}件`}`

/** The coupons that a rule brings. */
export const couponGifts = ({ coupon_data, coupon_num }: Rule) =>
  coupon_data.map(({ type, money, discount }, index) => {
    const value = type === 'discount' ? `${Number(discount)}折` : `${Number(money)}元`
    return `送${coupon_num[index] ?? 1}张${value}优惠券`
  })

/** What an order that reaches a rule brings besides the goods. */
const giftsOf = (rule: Rule) =>
  [...(rule.point ? [`送${rule.point}积分`] : []), ...couponGifts(rule)].join('、')

/** The rules of a full reduction, grouped by what they bring, without empty groups. */
export function reductionTexts({ type, rule_json }: FullReduction) {
  const collect = (text: (rule: Rule) => string[]) =>
    rule_json.flatMap((rule) => text(rule).map((brought) => thresholdOf(type, rule) + brought)).join('；')

  return [
    {
      name: '满减',
      text: collect(({ discount_money, discount_ratio }) => [
        ...(discount_money ? [`减${discount_money}元`] : []),
        ...(discount_ratio ? [`打${discount_ratio}折`] : []),
      ]),
    },
    { name: '满送', text: collect((rule) => [giftsOf(rule)].filter(Boolean)) },
    { name: '包邮', text: collect(({ free_shipping }) => (free_shipping > 0 ? ['包邮'] : [])) },
  ].filter(({ text }) => text)
}
