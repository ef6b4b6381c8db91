/*
 * Serves a customer's presale bookings: the list, the details, closing, deleting, the refund of
 * the deposit and both payments. The handlers find the booking through presalesOf, which limits
 * them to the buyer's own and hides the deleted ones. Changes of money and stock are left to
 * closePresale, refundDeposit and payRest, while recordOf shapes what the list and the details
 * send.
 */
import {
  closePresaleOrder,
  deletePresaleOrder,
  payPresaleDeposit,
  payPresaleFinal,
  presaleOrderDetail,
  presaleOrderPage,
  refundPresaleDeposit,
  type PresaleOrder as PresaleRecord,
} from '../../../src/features/promotions/presale/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { descriptionOf } from '../../goods/description.ts'
import { inYuan } from '../../orders/bill.ts'
import { costOf } from '../../orders/invoice.ts'
import { ok, on, pageOf, type Call, type Sent } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { closePresale, payRest, refundDeposit, type PresaleOrder } from './orders.ts'

/**
 * The code is what the client sees and filters by. The actions are just the buttons offered for a
 * status; the handlers and the functions in orders.ts check the status again.
 */
const states = {
  unpaid: {
    code: 0,
    name: '待付款',
    action: [
      { action: 'orderClose', title: '关闭订单' },
      { action: 'orderPayDeposit', title: '支付定金' },
    ],
  },
  booked: {
    code: 1,
    name: '待付尾款',
    action: [
      { action: 'refundDeposit', title: '退定金' },
      { action: 'orderPayFinal', title: '支付尾款' },
    ],
  },
  completed: { code: 2, name: '已完成', action: [] },
  closed: { code: -1, name: '已关闭', action: [{ action: 'deleteOrder', title: '删除订单' }] },
}

/**
 * If nothing is left to pay after the balance, the name says that the balance paid. With
 * final_money and the balance used both 8000 cents, due is 0.
 */
const payTypeName = (due: number, { draft }: PresaleOrder) => (due ? draft.settlement.name : '余额支付')

/**
 * Describes the first line alone, and leaves out its fields if there is none. The order's money is
 * the deposit plus the rest, not the draft's order_money: a draft of 10000 cents with a deposit of
 * 1000 and a final_money of 8000 shows 9000, the sum that complete puts into the order. It comes
 * after the spread of inYuan so that it wins over a field of the same name.
 */
function recordOf(presale: PresaleOrder): Sent<PresaleRecord> {
  const { id, order_no, offer, status, draft, deposit, worth, final, schedule } = presale
  const { create_time, close_time, pay_deposit_time, pay_final_time } = presale
  const { money, invoice, delivery, buyer_message, lines } = draft
  const { code, name, action } = states[status]
  const [line] = lines
  return {
    id,
    order_no,
    action,
    buyer_message,
    create_time,
    close_time,
    pay_deposit_time,
    pay_final_time,
    order_status: code,
    order_status_name: name,
    refund_status: status === 'booked' ? presale.refund_status : 0,
    is_deposit_back: offer.is_deposit_back,
    presale_id: offer.id,
    ...(line && {
      ...descriptionOf(line.sku),
      price: formatCents(line.charges[0]?.price ?? line.sku.price),
      num: line.num,
    }),
    pay_start_time: schedule.pay_start_time,
    pay_end_time: schedule.pay_end_time,
    final_out_trade_no: final?.out_trade_no,
    ...inYuan(money),
    presale_deposit_money: formatCents(deposit),
    presale_money: formatCents(worth),
    balance_deposit_money: formatCents(money.balance_money),
    balance_final_money: formatCents(final?.balance ?? 0),
    order_money: formatCents(deposit + money.final_money),
    invoice_rate: invoice && String(costOf(invoice).rate),
    deposit_pay_type_name: payTypeName(money.pay_money, presale),
    final_pay_type_name: payTypeName(money.final_money - (final?.balance ?? 0), presale),
    delivery_type_name: delivery.title,
  }
}

/** What was booked by the member, or by the customer whom a salesman is serving. */
const presalesOf = ({ member, shop }: Pick<Call, 'member' | 'shop'>) => {
  const buyer = shop.staff.buyerFor(member())
  return shop.presales.filter((presale) => presale.buyer === buyer && !presale.isDeleted)
}

function presaleFor(call: Call<{ order_id: number | string }>) {
  // Searching the filtered list makes bookings that are deleted or belong to others look the same
  // as unknown ones.
  const presale = presalesOf(call).find(({ id }) => id === Number(call.fields.order_id))
  if (!presale) throw new Refusal('订单不存在')
  return presale
}

export const presaleOrderRoutes = [
  on(presaleOrderPage, (call) => {
    const { order_status = '' } = call.fields
    // The code for unpaid arrives as the text '0', which is truthy, so it filters as the others
    // do. An empty text lists everything.
    const asked = presalesOf(call).filter(
      ({ status }) => !order_status || String(states[status].code) === order_status,
    )
    // Bookings are appended as they are made, so reversing puts the newest first. It works on the
    // filtered copy, not on shop.presales.
    const { list, ...counts } = pageOf(asked.reverse(), call.fields)
    return ok({ ...counts, list: list.map(recordOf) })
  }),
  on(presaleOrderDetail, (call) => ok(recordOf(presaleFor(call)))),

  on(closePresaleOrder, (call) => {
    if (!closePresale(call.shop, presaleFor(call))) throw new Refusal('该订单已支付或已关闭')
    return ok()
  }),
  on(deletePresaleOrder, (call) => {
    const presale = presaleFor(call)
    if (presale.status !== 'closed') throw new Refusal('只能删除已关闭的订单')
    // The booking is hidden but stays in shop.presales, because book takes the next id from the
    // length of that array. Removing entries would give out an id twice.
    presale.isDeleted = true
    return ok()
  }),
  on(refundPresaleDeposit, (call) => {
    // This only files the request or throws a refusal. The money moves when the timer in
    // refundDeposit fires, if the booking still waits for its rest by then.
    refundDeposit(call.shop, presaleFor(call))
    return ok()
  }),

  on(payPresaleDeposit, (call) => {
    // The payment of the deposit was opened when booking, so its trade number is handed out again
    // and no second payment begins.
    const { status, out_trade_no } = presaleFor(call)
    if (status === 'closed') throw new Refusal('订单已关闭')
    return ok(out_trade_no)
  }),
  on(payPresaleFinal, (call) => {
    const presale = presaleFor(call)
    // Only customers themselves can spend their balance, not their salesmen.
    const usesBalance = call.fields.is_balance === '1' && presale.buyer === call.member()
    // If the payment of the rest has already begun, payRest returns the same trade number and the
    // new choice about the balance has no effect.
    return ok(payRest(call.shop, presale, usesBalance))
  }),
]
