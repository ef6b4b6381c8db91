/*
 * Lays out the sums of a promotion order as rows to show, passing on the shop's figures without
 * adding anything up. The two invoice rows appear only when the order data asks for an invoice.
 */
import type { OrderCreateData, OrderPaymentData } from './contract'
import type { MoneyRow } from './kind'

/** What an order in a promotion consists of. */
export function promotionSums(proposal: OrderPaymentData, { is_invoice }: OrderCreateData): MoneyRow[] {
  // Without an `invoice` the rate is left blank, so that the label reads `税费(%)`.
  const { invoice, invoice_delivery_money } = proposal.shop_goods_list
  return [
    { name: '商品金额', money: proposal.goods_money },
    { name: '运费', sign: '+', money: proposal.is_virtual ? '0' : proposal.delivery_money },
    ...(is_invoice
      ? [
          { name: `税费(${invoice?.invoice_rate ?? ''}%)`, sign: '+', money: proposal.invoice_money },
          { name: '发票邮寄费', sign: '+', money: invoice_delivery_money },
        ]
      : []),
    { name: '优惠', sign: '-', money: proposal.promotion_money },
    { name: '优惠券', sign: '-', money: proposal.coupon_money },
  ]
}
