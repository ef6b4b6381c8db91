import { formatMoney } from '@/services/money'
import type { FullReduction } from '../detailContract'

type Rule = FullReduction['rule_json'][number]

/** What an order that reaches a rule brings besides the goods. */
function giftsOf({ point, coupon_data, coupon_num }: Rule) {
  const points = point ? [`送${point}积分`] : []
  const coupons = coupon_data.map(({ type, money, discount }, index) => {
    const value = type === 'discount' ? `${Number(discount)}折` : `${Number(money)}元`
    return `送${coupon_num[index] ?? 1}张${value}优惠券`
  })
  return [...points, ...coupons].join('、')
}

/** The rules of a full reduction, by what they bring. What none of them brings is left out. */
export function reductionTexts({ type, rule_json }: FullReduction) {
  const isAmount = type === 0
  const collect = (text: (rule: Rule) => string[]) =>
    rule_json
      .flatMap((rule) => {
        const limit = isAmount ? `${formatMoney(rule.limit)}元` : `${Math.trunc(Number(rule.limit))}件`
        return text(rule).map((brought) => `满${limit}${brought}`)
      })
      .join('；')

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
