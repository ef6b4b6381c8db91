/*
 * Answers the app's requests about refunds, from the first quote to the return of the goods.
 * Handlers look up the order line, check the state, and then begin a refund with `applyFor` or
 * move it on with `note`. What breaks a rule is thrown as a `Refusal`. No money is paid here: that
 * happens when the shop takes its own step in `life.ts`.
 */
import {
  applyForRefund,
  calculateRefund,
  cancelRefund,
  refundData,
  refundDetail,
  refundList,
  returnGoods,
} from '../../../src/features/orders/refund/contract.ts'
import { readAs } from '../../../src/platform/json.ts'
import { formatCents } from '../../../src/services/money.ts'
import { descriptionOf } from '../../goods/description.ts'
import { ok, on, pageOf, type Call } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { lineFor, ownOrders } from '../access.ts'
import { sum } from '../bill.ts'
import type { OrderLine } from '../order.ts'
import { applyFor, canReturn, checkApplication, checkRefundable, note } from './life.ts'
import { refundRecord } from './record.ts'
import {
  amountFor,
  casesIn,
  freightFor,
  newestRefund,
  refundFor,
  unitsAsked,
  unitsLeft,
  type RefundCase,
} from './refund.ts'

const reasons = [
  '拍错/多拍/不想要',
  '商品破损或包装问题',
  '效期不符合要求',
  '发错货/漏发货',
  '质量问题',
  '其他',
]

/** The units that are to be refunded, by line. */
function unitsIn(call: Call<{ refund_goods: string }>) {
  const wanted = readAs(call.fields.refund_goods, [{ order_goods_id: 0, refund_num: 0 }])
  // Each entry is compared with the units left on its own, so a repeated line could exceed them:
  // with 1 unit left, two entries of 1 would both pass.
  const isTwice = new Set(wanted.map(({ order_goods_id }) => order_goods_id)).size < wanted.length
  if (isTwice) throw new Refusal('商品重复，请重新选择')
  return wanted.map(({ order_goods_id, refund_num: num }) => {
    const { order, line } = lineFor({ ...call, fields: { order_goods_id: String(order_goods_id) } })
    // Zero passes here. `calculateRefund` drops such lines, while `checkApplication` refuses them.
    if (!Number.isInteger(num) || num < 0 || num > unitsLeft(line)) throw new Refusal('退货数量有误')
    return { order, line, num }
  })
}

function caseFor(call: Call<{ order_goods_id: number | string }>): RefundCase {
  const { order, line } = lineFor(call)
  const refund = newestRefund(line)
  if (!refund) throw new Refusal('该商品没有退款申请')
  return { order, line, refund }
}

export const refundRoutes = [
  on(refundData, (call) => {
    const { order, line } = lineFor(call)
    checkRefundable(order, line)
    const { attr, sku_name, sku_image } = descriptionOf(line.sku)
    // `checkRefundable` has made sure that this is at least 1. The money quoted for these units
    // includes the freight if they are the last of an order that wasn't sent.
    const num = unitsLeft(line)
    return ok({
      refund_type: canReturn(order) ? [1, 2] : [1],
      refund_reason_type: reasons,
      order_goods_info: {
        order_goods_id: line.order_goods_id,
        sku_name,
        sku_image,
        goods_attr: JSON.stringify(attr),
        price: formatCents(line.charges[0]?.price ?? line.sku.price),
        real_goods_money: formatCents(refundFor(order, line, num)),
        num,
      },
    })
  }),

  on(calculateRefund, (call) => {
    const units = unitsIn(call).filter(({ num }) => num)
    // Lines that weren't chosen count with the units of a refund under way, so the freight is also
    // quoted when this request completes an earlier one.
    const unitsBack = (line: OrderLine) =>
      units.find((wanted) => wanted.line === line)?.num ?? unitsAsked(line)
    // The set counts each order once: two lines of an order with 800 cents of freight add 800, not
    // 1600.
    const orders = [...new Set(units.map(({ order }) => order))]
    const goodsMoney = sum(units.map(({ line, num }) => amountFor(line, num)))
    return ok(formatCents(goodsMoney + sum(orders.map((order) => freightFor(order, unitsBack)))))
  }),

  on(applyForRefund, (call) => {
    const { refund_type, refund_reason: reason = '', refund_remark: remark = '', refund_goods } = call.fields
    // Without `refund_goods`, the request is for a single line and all its remaining units.
    const whole = () => {
      const { order, line } = lineFor(call)
      return [{ order, line, num: unitsLeft(line) }]
    }
    const units = refund_goods ? unitsIn(call) : whole()
    if (!units.length) throw new Refusal('请选择退货数量')
    const wanted = units.map(({ order, line, num }) => ({
      order,
      line,
      application: { num, returnsGoods: refund_type === '2', reason, remark },
    }))
    // Either all refunds begin or none.
    for (const { order, line, application } of wanted) checkApplication(order, line, application)
    // The order matters for the freight: each application counts the units asked for by those
    // before it, so the one that completes an unsent order carries it.
    for (const { order, line, application } of wanted) applyFor(order, line, application)
    return ok(null, { message: '申请成功' })
  }),

  on(refundDetail, (call) => ok(refundRecord(caseFor(call), call.shop))),

  on(refundList, (call) => {
    // The page is cut first, so records are built just for the refunds on it.
    const { list, ...page } = pageOf(casesIn(ownOrders(call)), call.fields)
    return ok({ ...page, list: list.map((refundCase) => refundRecord(refundCase, call.shop)) })
  }),

  on(cancelRefund, (call) => {
    const { refund } = caseFor(call)
    // Once the goods are on their way back, the customer can no longer withdraw.
    if (refund.status !== 'applied' && refund.status !== 'agreed') throw new Refusal('退款已处理，不能撤销')
    note(refund, 'withdrawn', true, '买家撤销退款申请')
    return ok()
  }),

  on(returnGoods, (call) => {
    const { refund } = caseFor(call)
    const { refund_delivery_name: company, refund_delivery_no: number, refund_delivery_remark } = call.fields
    if (refund.status !== 'agreed') throw new Refusal('当前状态不能填写物流')
    if (!company || !number) throw new Refusal('请填写物流公司和单号')
    const remark = refund_delivery_remark ? `，${refund_delivery_remark}` : ''
    note(refund, 'returned', true, '买家已寄回商品', `${company} ${number}${remark}`)
    return ok()
  }),
]
