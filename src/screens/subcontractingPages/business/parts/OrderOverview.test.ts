/*
 * Mounts the overview of orders with given months and totals, and clicks its two total buttons to
 * see which period they hand on. Only a full span is handed on, as '2026-01~2026-03'; with one end
 * or none the handler gets `undefined`. Totals that don’t belong to the chosen months yet show
 * dashes, but their buttons still lead to those months.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noSalesman } from '@/features/staff/contract'
import OrderOverview from './OrderOverview.vue'

const totals = { total_order_money: '45.60', total_order_count: 7 }

test.each([
  ['all months', { begin: '', end: '' }, true, ['45.60总销售额（元）', '7单总订单量'], undefined],
  ['one end alone', { begin: '2026-01', end: '' }, true, ['45.60总销售额（元）', '7单总订单量'], undefined],
  [
    'the other end alone',
    { begin: '', end: '2026-03' },
    true,
    ['45.60总销售额（元）', '7单总订单量'],
    undefined,
  ],
  [
    'some months',
    { begin: '2026-01', end: '2026-03' },
    true,
    ['45.60总销售额（元）', '7单总订单量'],
    '2026-01~2026-03',
  ],
  [
    'months still to be counted',
    { begin: '2026-01', end: '2026-03' },
    false,
    ['--总销售额（元）', '--单总订单量'],
    '2026-01~2026-03',
  ],
])('the totals of %s lead to the orders behind them', (_, months, isCurrent, texts, transfer) => {
  const opened: unknown[] = []
  const page = mount(OrderOverview, {
    info: { ...noSalesman, ...totals },
    figures: { months, isCurrent, choose: () => '' },
    hasCustomers: false,
    onOrders: (days?: string) => opened.push(days),
  })
  // 总 is in the labels of both totals, and leaves out the other buttons.
  const buttons = [...page.querySelectorAll('button')].filter(({ textContent }) => textContent.includes('总'))
  expect(buttons.map(({ textContent }) => textContent.replace(/\s+/g, ''))).toEqual(texts)
  for (const button of buttons) button.click()
  // Two entries mean that each button called the handler once, with the same period.
  expect(opened).toEqual([transfer, transfer])
})
