/*
 * Opens the order shortcuts with canned counts and waits until the labels of the buttons show
 * them.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import OrderEntries from './OrderEntries.vue'

// Switching evaluations on puts waitrate, here 4, beside 已完成. A count of 0 leaves the bare label,
// as for 待收货, and 100 reads 99+.
test.each([
  [1, '99+ 待付款 2 待发货 待收货 4 已完成 5 退款'],
  [0, '99+ 待付款 2 待发货 待收货 已完成 5 退款'],
])('with evaluations switched to %i, finished orders count accordingly', async (evaluate_status, text) => {
  const { page } = openScreen(OrderEntries, '/pages/member/index/index', {
    'order/num': { waitpay: 100, waitsend: 2, waitconfirm: 0, waitrate: 4, refunding: 5 },
    'goodsevaluate/config': { evaluate_status },
  })
  const states = () =>
    [...page.querySelectorAll('.order-entries__states button')].map(({ textContent }) => textContent.trim())
  await expect.poll(() => states().join(' ')).toBe(text)
})
