/*
 * Turns a presale order into labelled rows for its details: what happened, what makes up the price
 * and what the balance paid. Nothing is loaded or stored here; each function reads the order and
 * returns new rows. The helpers given, sum and paymentRows return lists that are spread into the
 * result, so a fact that doesn't apply can leave no gap.
 */
import { given, sum, type DetailRow } from '@/ui/content/detailRows'
import type { PresaleOrder } from '@/features/promotions/presale/contract'
import { formatCents, toCents } from '@/services/money'
import { timeStampTurnTime } from '@/services/time'

/**
 * The time decides, not the pay type: at 0 there are no rows, even if a pay type is already set.
 */
const paymentRows = (name: string, payType: string, time: number): DetailRow[] =>
  time > 0
    ? [
        { label: `${name}支付方式：`, value: payType },
        { label: `${name}支付时间：`, value: timeStampTurnTime(time) },
      ]
    : []

/**
 * The sequence here is the one on screen, with the deposit before the final payment.
 */
export const factRows = (order: PresaleOrder): DetailRow[] => [
  { label: '订单编号：', value: order.order_no, copied: true },
  { label: '创建时间：', value: timeStampTurnTime(order.create_time) },
  ...given('关闭时间：', timeStampTurnTime(order.close_time)),
  ...paymentRows('定金', order.deposit_pay_type_name, order.pay_deposit_time),
  ...paymentRows('尾款', order.final_pay_type_name, order.pay_final_time),
  ...given('配送方式：', order.delivery_type_name),
  ...given('买家留言：', order.buyer_message),
]

/** What makes up the price, the sum last. */
export function presaleMoneyRows(order: PresaleOrder): DetailRow[] {
  // Counted in cents, so no rounding errors of decimal fractions get in: 30.50 and 20.00 become
  // 3050 - 2000 = 1050, shown as 10.50.
  const presaleDiscount = toCents(order.presale_money) - toCents(order.presale_deposit_money)
  // The signs are only text in front of the amounts. The total is order_money as the shop sent it
  // and isn't added up from the rows above, so a new row here doesn't change it.
  return [
    { label: '商品金额', value: `￥${order.goods_money}` },
    ...sum('定金膨胀', formatCents(presaleDiscount), '-'),
    { label: '运费', value: `￥${order.delivery_money}` },
    ...sum(`税费(${order.invoice_rate}%)`, order.invoice_money, '+'),
    ...sum('发票邮寄费', order.invoice_delivery_money, '+'),
    ...sum('优惠', order.promotion_money, '-'),
    ...sum('优惠券', order.coupon_money, '-'),
    ...sum('积分抵扣', order.point_money, '-'),
    { label: '合计：', value: `￥${order.order_money}` },
  ]
}

/** What the balance has paid of the price. */
export const balanceRows = ({ balance_deposit_money, balance_final_money }: PresaleOrder): DetailRow[] =>
  sum('使用余额', formatCents(toCents(balance_deposit_money) + toCents(balance_final_money)))
