import type { Provider } from '@/assumed'

/** A way to pay. */
export interface PayType {
  /** The shop's name for this way to pay. */
  type: string
  name: string
  /** In whose app the customer pays. Without a provider, a mini program takes the payment. */
  provider?: Provider
  /** A badge in the provider's colour. */
  badge: { text: string; colour: string }
}

const wechat = { name: '微信支付', badge: { text: '微', colour: '#0a7d3e' } }

const allPayTypes: readonly PayType[] = [
  { type: 'wechatpay', provider: 'wxpay', ...wechat },
  { type: 'wechatpaytwo', ...wechat },
  { type: 'tonglianpay', name: '通企付', badge: { text: '通', colour: '#b3480b' } },
  { type: 'alipay', name: '支付宝支付', provider: 'alipay', badge: { text: '支', colour: '#1264c8' } },
]

/** The pay types that the shop accepts, always in the same order; all of them if it hasn't said which. */
export function acceptedPayTypes(names?: string): readonly PayType[] {
  if (names === undefined) return allPayTypes
  const accepted = names.split(',')
  return allPayTypes.filter(({ type }) => accepted.includes(type))
}
