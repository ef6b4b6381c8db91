/*
 * Turns a refund with its order and line into the record that the app shows, and gives a line's
 * refund status as a code. Both functions read the same table, which ties each state of a refund
 * to a code, a label and the buttons on offer. Nothing here changes a refund.
 */
import type { RefundRecord } from '../../../src/features/orders/refund/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { descriptionOf } from '../../goods/description.ts'
import type { Sent } from '../../protocol.ts'
import { siteInfo } from '../../site/seed.ts'
import type { ShopState } from '../../state.ts'
import type { OrderLine } from '../order.ts'
import { isToBalance } from './life.ts'
import { newestRefund, type RefundCase, type RefundStatus } from './refund.ts'

/**
 * The `Record` type demands an entry for every `RefundStatus`, so a new state doesn't compile
 * until it is added here. Refused and withdrawn refunds share -1; only the name tells them apart.
 */
const statuses: Record<
  RefundStatus,
  { code: number; name: string; actions: [event: string, title: string][] }
> = {
  applied: { code: 1, name: '等待卖家处理', actions: [['orderRefundCancel', '撤销申请']] },
  agreed: {
    code: 4,
    name: '请寄回商品',
    actions: [
      ['orderRefundCancel', '撤销申请'],
      ['orderRefundDelivery', '填写物流'],
    ],
  },
  returned: { code: 5, name: '等待卖家收货', actions: [] },
  refunded: { code: 3, name: '退款成功', actions: [] },
  refused: { code: -1, name: '卖家已拒绝', actions: [['orderRefundAsk', '重新申请']] },
  withdrawn: { code: -1, name: '已撤销', actions: [['orderRefundAsk', '重新申请']] },
}

/** 0 for a line without a refund. */
export function refundStatusOf(line: OrderLine) {
  // Only the newest refund counts: if the first of two was paid and the second withdrawn, the
  // answer is -1, not 3.
  const refund = newestRefund(line)
  return refund ? statuses[refund.status].code : 0
}

/** A refund as the app gets it, in lists and details. */
export function refundRecord({ order, line, refund }: RefundCase, shop: ShopState): Sent<RefundRecord> {
  const { code, name, actions } = statuses[refund.status]
  // `attr` is taken out of the description because the record carries it as JSON text, under
  // `goods_attr`.
  const { attr: goods_attr, ...goods } = descriptionOf(line.sku)
  // On payment, `payBack` moves the requested sum to `asked` and puts the newly calculated one in
  // `amount`. If 1000 cents were asked for and 800 paid, `refund_apply_money` comes from the 1000
  // and `refund_real_money` from the 800.
  const amount = formatCents(refund.amount)
  // Until the money is paid, the real amount and the refund time stay zero. No step follows
  // `refunded`, so the last log entry then holds the time of payment.
  const isPaid = refund.status === 'refunded'
  return {
    ...goods,
    goods_attr: JSON.stringify(goods_attr),
    goods_stock: shop.stock.of(line.sku),
    business_scope_name: line.sku.goods.categories[0]?.name,
    order_id: order.order_id,
    order_no: order.order_no,
    order_goods_id: line.order_goods_id,
    price: formatCents(line.charges[0]?.price ?? line.sku.price),
    num: line.num,
    refund_num: refund.num,
    refund_status: code,
    refund_status_name: name,
    refund_type: refund.returnsGoods ? 2 : 1,
    refund_money_type: isToBalance(order) ? 3 : 2,
    refund_reason: refund.reason,
    refund_remark: refund.remark,
    refund_apply_money: formatCents(refund.asked ?? refund.amount),
    refund_real_money: isPaid ? amount : '0.00',
    refund_no: refund.refund_no,
    refund_action_time: refund.log[0]?.time ?? 0,
    refund_time: isPaid ? (refund.log.at(-1)?.time ?? 0) : 0,
    use_point: refund.points,
    shop_contacts: '售后仓 陈师傅',
    shop_mobile: siteInfo.site_tel,
    shop_address: '示例省示例市物流园路18号退货仓',
    refund_action: actions.map(([event, title]) => ({ event, title })),
    refund_log_list: refund.log.map(({ isCustomer, time, action, desc }) => ({
      action_way: isCustomer ? 1 : 2,
      action_time: time,
      action,
      desc,
    })),
  }
}
