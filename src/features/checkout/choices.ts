import type { OrderCreateData, UsableCoupon } from './contract'
import { firstDelivery } from './delivery'
import { invoiceTypes, noInvoice } from './invoice'
import type { CheckoutKind, Proposal } from './kind'
import type { TickedGoods } from './tradeUps'

type Coupon = OrderCreateData['coupon']

/** What the customer wants of his order. */
export interface Choices extends OrderCreateData {
  /** The goods that he takes in trade-up. Only the order itself tells them to the shop, as `freeGoodsMap`. */
  tradeUps: readonly TickedGoods[]
}

export const noChoices: Choices = {
  delivery: {},
  coupon: {},
  buyer_message: '',
  is_balance: 0,
  is_point: 0,
  pay_password: '',
  is_invoice: 0,
  invoice_type: 1,
  invoice_title_type: 1,
  is_tax_invoice: 0,
  invoice_title: '',
  tradeUps: [],
}

/** The chosen coupon if it counts for the order, none if that was chosen, or else the best. */
export function couponFor(
  { withoutCoupon }: Pick<CheckoutKind, 'withoutCoupon'>,
  coupons: readonly UsableCoupon[],
  chosen: Coupon = {},
): Coupon {
  if (withoutCoupon) return {}
  if (chosen.coupon_id === 0 || coupons.some(({ coupon_id }) => coupon_id === chosen.coupon_id)) return chosen
  const [best] = coupons
  return best ? { coupon_id: best.coupon_id, coupon_money: best.money } : {}
}

/**
 * What an order begins with, but for the coupon: what the customer has chosen, as far as it is offered, and the usual for the
 * rest.
 */
export function firstChoices<Terms extends object>(
  proposal: Proposal<Terms>,
  chosen: Partial<Choices>,
  kind: CheckoutKind<Terms>,
): Choices {
  const { invoice, defaults } = kind
  const { shop_goods_list: shop, member_account } = proposal
  const types = invoice && shop.invoice && invoiceTypes(shop.invoice, invoice)
  const choices = {
    ...noChoices,
    invoice_type: types?.[0] ?? 1,
    invoice_content: shop.invoice?.invoice_content_array[0],
    ...chosen,
    delivery: firstDelivery(shop.express_type, chosen.delivery),
    member_address: chosen.member_address ?? { mobile: member_account.mobile },
    ...defaults?.(proposal, chosen),
  }
  // An invoice that the shop doesn't offer any more is none.
  return choices.is_invoice && !types?.includes(choices.invoice_type)
    ? { ...choices, ...noInvoice(types ?? []) }
    : choices
}
