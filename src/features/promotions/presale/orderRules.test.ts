/*
 * Checks the rules for presale orders at fixed times and balances: the buttons, the next payment,
 * the status name, the text about the payment window and the split with the balance. Each case
 * changes a few fields of one booked order.
 */
import { expect, test } from 'vitest'
import { noPresaleOrder, type PresaleOrder } from './contract'
import { nextPayment, presaleButtons, presaleDue, statusName, windowText } from './orderRules'

/**
 * Paid deposit, and a window for the rest from second 100 to 200. Of 120.00 in all, 100.00 was the
 * deposit, so 20.00 are left.
 */
const booked = {
  order_status: 1,
  pay_start_time: 100,
  pay_end_time: 200,
  action: [
    { action: 'refundDeposit', title: '退定金' },
    { action: 'orderPayFinal', title: '支付尾款' },
  ],
  order_money: '120.00',
  presale_deposit_money: '100.00',
  final_money: '20.00',
}
/**
 * Later spreads win, so a case overrides the booked order, which overrides the empty one.
 */
const order = (fields: Partial<PresaleOrder>) => ({ ...noPresaleOrder, ...booked, ...fields })

// Both ends of the window are excluded: at 100 and at 200 the button is there but disabled.
// Brackets mark a disabled button.
test.each([
  ['in the time for the rest', {}, 150, ['退定金', '支付尾款']],
  ['as the time for the rest begins', {}, 100, ['退定金', '(支付尾款)']],
  ['as the time for the rest ends', {}, 200, ['退定金', '(支付尾款)']],
  ['while the deposit is paid back', { refund_status: 1 }, 150, ['(支付尾款)']],
  ['after the deposit was refused', { refund_status: -1 }, 150, ['退定金', '支付尾款']],
  ['where the deposit is kept', { is_deposit_back: 1 }, 150, ['支付尾款']],
  ['once it is closed', { order_status: -1 }, 150, ['退定金', '(支付尾款)']],
])('%s a presale offers what can be done', (_, fields, now, shown) => {
  // `true` asks for the list's rules. In the details, a refused refund would hide the button for
  // the deposit.
  const buttons = presaleButtons(order(fields), now, true)
  expect(buttons.map(({ title, disabled }) => (disabled ? `(${title})` : title))).toEqual(shown)
})

test.each([
  ['unpaid', { order_status: 0 }, 'presale_deposit_money'],
  ['booked', {}, 'final_money'],
  ['booked, after a refused refund', { refund_status: -1 }, 'final_money'],
  ['waiting for a refund', { refund_status: 1 }, undefined],
  ['completed', { order_status: 2 }, undefined],
  ['closed', { order_status: -1 }, undefined],
])('an order that is %s has the right next payment', (_, fields, payment) => {
  expect(nextPayment(order(fields))).toBe(payment)
})

// Only 1 replaces the shop's own status name. A refused request, -1, leaves it as it is.
test.each([
  [0, '待付尾款'],
  [1, '退款中'],
  [-1, '待付尾款'],
])('an order only says that the deposit is being paid back while it is (%i)', (refund_status, name) => {
  expect(statusName(order({ refund_status, order_status_name: '待付尾款' }))).toBe(name)
})

// The expected times are those of UTC+8, where second 100 is 08:01:40. At 100 itself the text
// already turns to the end of the window, although the button is enabled a second later.
test.each([
  ['before the rest can be paid', {}, 99, '尾款开始支付时间：1970-01-01 08:01:40'],
  ['as soon as it can be paid', {}, 100, '尾款支付结束时间：1970-01-01 08:03:20'],
  ['before the deposit is paid', { order_status: 0 }, 99, undefined],
  ['while the deposit is paid back', { refund_status: 1 }, 99, undefined],
])('the customer reads when to pay the rest: %s', (_, fields, now, text) => {
  expect(windowText(order(fields), now)).toBe(text)
})

// Balances and results are in cents. 1110 of 2000 leaves 890 to pay. Once a trade number exists,
// the 11.10 already spent lower what is due, and nothing more is deducted. In the last case the
// limit is 5000, but the deduction stops at the 2000 due.
test.each([
  ['covers the rest', {}, 5000, { due: 2000, deduction: 2000, rest: 0 }],
  ['pays a part of it', {}, 1110, { due: 2000, deduction: 1110, rest: 890 }],
  [
    'has paid its part when the payment began',
    { final_out_trade_no: '7', balance_final_money: '11.10' },
    5000,
    { due: 890, deduction: 0, rest: 890 },
  ],
  // The deposit takes more off the price than its own amount.
  ['pays no more than is due', { order_money: '150.00' }, 5000, { due: 2000, deduction: 2000, rest: 0 }],
])('the balance %s', (_, fields, balance, amounts) => {
  expect(presaleDue(order(fields), 'final_money', balance)).toEqual(amounts)
})
