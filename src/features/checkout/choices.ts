import type { CouponRecord, OrderCreateData, OrderPaymentData } from './contract'
import { firstDelivery } from './delivery'

type Coupon = OrderCreateData['coupon']

export const noChoices: OrderCreateData = {
  delivery: {},
  coupon: {},
  buyer_message: '',
  is_balance: 0,
  is_point: 1,
  pay_password: '',
  is_invoice: 0,
  invoice_type: 1,
  invoice_title_type: 1,
  is_tax_invoice: 0,
  invoice_title: '',
}

/** The coupon counts for the order. */
export const isOffered = (coupons: readonly CouponRecord[], { coupon_id }: Coupon) =>
  coupons.some((coupon) => coupon.coupon_id === coupon_id)

/** The chosen coupon if it counts for the order, none if that was chosen, or else the best. */
function firstCoupon(coupons: readonly CouponRecord[], chosen: Coupon = {}): Coupon {
  if (chosen.coupon_id === 0 || isOffered(coupons, chosen)) return chosen
  const [best] = coupons
  return best ? { coupon_id: best.coupon_id, coupon_money: best.money } : {}
}

/** What an order begins with: what the customer has chosen, as far as it is offered, and the usual for the rest. */
export const firstChoices = (
  { shop_goods_list: shop }: OrderPaymentData,
  chosen: Partial<OrderCreateData>,
): OrderCreateData => ({
  ...noChoices,
  invoice_content: shop.invoice?.invoice_content_array[0],
  ...chosen,
  delivery: firstDelivery(shop.express_type, chosen.delivery),
  coupon: firstCoupon(shop.coupon_list, chosen.coupon),
})
