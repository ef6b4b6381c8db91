/*
 * Checks what `useOrderMoney` derives from a proposal and the choices: the minimum sum, the share
 * the balance can take, and whether money is due in the app or outside it. Each case builds its
 * own refs through `orderOf`, so no state passes from one to the next.
 */
import { expect, test } from 'vitest'
import { computed, ref } from 'vue'
import { readAs } from '@/platform/json'
import { noChoices, type Choices } from './choices'
import { ordinaryOrder } from './contract'
import { useOrderMoney } from './useOrderMoney'

/** An order of 88.50, of which the shop's calculation has `money`. */
function orderOf(
  money: object,
  choices: Partial<Choices> = {},
  kind: Parameters<typeof useOrderMoney>[0] = {},
) {
  // `money` comes last, so a case names only the amounts that differ.
  const sent = { order_money: '88.50', pay_money: '88.50', min_buy_money: '20.00', ...money }
  // Unless the order is priced and unsent, the minimum check returns false before it compares
  // anything.
  return useOrderMoney(
    { isOrdinary: true, ...kind },
    {
      proposal: ref(readAs(sent, ordinaryOrder.payment.data)),
      choices: computed(() => ({ ...noChoices, ...choices })),
      isPriced: ref(true),
      isSent: ref(false),
    },
  )
}

// The balance counts towards the minimum: 5.00 + 15.00 reaches 20.00, and only a smaller sum is
// too small.
test.each([
  ['a cent too little', { pay_money: '19.99' }, true],
  ['exactly enough', { pay_money: '20.00' }, false],
  ['enough, partly from the balance', { pay_money: '5.00', balance_money: '15.00' }, false],
  ['too little in a promotion, which has no minimum', { pay_money: '5.00' }, false, false],
])('the sum of an order is %s', (_, money, isTooSmall, isOrdinary = true) => {
  expect(orderOf(money, {}, { isOrdinary }).isOrderMinBuyMoney.value).toBe(isTooSmall)
})

test.each([
  ['all of the order', { balance_total: '100.00' }, '88.50'],
  ['all that there is', { balance_total: '30.20' }, '30.20'],
  ['nothing if there is none', { balance_total: '0.00' }, '0'],
])('the balance can pay %s, whether it is used already or not', (_, member_account, money) => {
  expect(orderOf({ member_account }).balanceDeduct.value).toBe(money)
  // With the balance in use, `pay_money` is down to 0.00, so the limit must come from
  // `order_money`.
  expect(orderOf({ member_account, pay_money: '0.00', balance_money: '88.50' }).balanceDeduct.value).toBe(
    money,
  )
})

// At 0.00 the chosen type 2 is dropped, and `settledAs` gives 0.
test.each([
  ['in the app', { is_pay: 1, settle_type_id: 1 }, '88.50', { hasToPay: true, settledAs: 0 }],
  ['on delivery', { is_pay: 0, settle_type_id: 2 }, '88.50', { hasToPay: false, settledAs: 2 }],
  [
    'not at all if it costs nothing',
    { is_pay: 0, settle_type_id: 2 },
    '0.00',
    { hasToPay: false, settledAs: 0 },
  ],
])('an order is paid %s', (_, choices, pay_money, expected) => {
  const { hasToPay, settledAs } = orderOf({ pay_money }, choices)
  expect({ hasToPay: hasToPay(), settledAs: settledAs() }).toEqual(expected)
})
