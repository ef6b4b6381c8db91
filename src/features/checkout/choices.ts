import type { OrderCreateData, UsableCoupon } from './contract'
import { firstDelivery } from './delivery/delivery'
import { invoiceTypes, withoutInvoice } from './invoice/invoice'
import type { CheckoutKind, Proposal } from './kind'
import type { TickedGoods } from './tradeUps'

type Coupon = OrderCreateData['coupon']

/** What applies to the order: the customer's wishes where the shop offers them, otherwise defaults. */
export interface Choices extends OrderCreateData {
  /** The trade-up goods that the customer takes. They are sent as `freeGoodsMap`, but not for a calculation. */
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

/** The wished coupon if it can be used for the order, none if the customer wants none, otherwise the best. */
function couponFor(
  { withoutCoupon }: Pick<CheckoutKind, 'withoutCoupon'>,
  coupons: readonly UsableCoupon[],
  wished: Coupon = {},
): Coupon {
  if (withoutCoupon) return {}
  if (wished.coupon_id === 0 || coupons.some(({ coupon_id }) => coupon_id === wished.coupon_id)) return wished
  const [best] = coupons
  return best ? { coupon_id: best.coupon_id, coupon_money: best.money } : {}
}

/** The choices for an order, from the customer's `wishes`. `coupons` are those that can be used, the best one first. */
export function choicesFor<Terms extends object>(
  kind: CheckoutKind<Terms>,
  proposal: Proposal<Terms>,
  coupons: readonly UsableCoupon[],
  wishes: Partial<Choices>,
): Choices {
  const { invoice, defaults } = kind
  const { shop_goods_list: shop, member_account } = proposal
  const types = invoice && shop.invoice && invoiceTypes(shop.invoice, invoice)
  const choices = {
    ...noChoices,
    invoice_type: types?.[0] ?? 1,
    invoice_content: shop.invoice?.invoice_content_array[0],
    ...wishes,
    delivery: firstDelivery(shop.express_type, wishes.delivery),
    coupon: couponFor(kind, coupons, wishes.coupon),
    member_address: wishes.member_address ?? { mobile: member_account.mobile.trim() },
    ...defaults?.(proposal, wishes),
  }
  // If the shop no longer offers the chosen type of invoice, there is no invoice.
  return choices.is_invoice && !types?.includes(choices.invoice_type)
    ? { ...choices, ...withoutInvoice(types ?? []) }
    : choices
}
