import type { UsableCoupon, OrderCreateData, OrderPaymentData } from './contract'
import { firstDelivery } from './delivery'
import { invoiceTypes, noInvoice } from './invoice'
import type { CheckoutKind } from './kind'

type Coupon = OrderCreateData['coupon']

export const noChoices: OrderCreateData = {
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
}

/** The coupon counts for the order. */
export const isOffered = (coupons: readonly UsableCoupon[], { coupon_id }: Coupon) =>
  coupons.some((coupon) => coupon.coupon_id === coupon_id)

/** The chosen coupon if it counts for the order, none if that was chosen, or else the best. */
function firstCoupon(coupons: readonly UsableCoupon[], chosen: Coupon = {}): Coupon {
  if (chosen.coupon_id === 0 || isOffered(coupons, chosen)) return chosen
  const [best] = coupons
  return best ? { coupon_id: best.coupon_id, coupon_money: best.money } : {}
}

/** What an order begins with: what the customer has chosen, as far as it is offered, and the usual for the rest. */
export function firstChoices(
  { shop_goods_list: shop }: OrderPaymentData,
  chosen: Partial<OrderCreateData>,
  { invoice, withoutCoupon }: Pick<CheckoutKind, 'invoice' | 'withoutCoupon'>,
): OrderCreateData {
  const types = invoice && shop.invoice && invoiceTypes(shop.invoice, invoice)
  const choices = {
    ...noChoices,
    invoice_type: types?.[0] ?? 1,
    invoice_content: shop.invoice?.invoice_content_array[0],
    ...chosen,
    delivery: firstDelivery(shop.express_type, chosen.delivery),
    coupon: withoutCoupon ? {} : firstCoupon(shop.coupon_list, chosen.coupon),
  }
  // An invoice that the shop doesn't offer any more is none.
  return choices.is_invoice && !types?.includes(choices.invoice_type)
    ? { ...choices, ...noInvoice(types ?? []) }
    : choices
}
