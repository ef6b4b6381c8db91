/*
 * Builds rows by hand and with `given` and `sum`, mounts them, and compares the lines shown and
 * the texts copied.
 */
import { expect, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { mount } from '@tests/mount'
import DetailRows from './detail-rows.vue'
import { given, sum } from './detailRows'

test('the details of a record leave out what is missing or 0, and each value that can be copied copies itself', () => {
  // The empty tracking number is a plain row, so its label stays, but without a copy button.
  // `given` and `sum` return an empty list for '' and '0.00', so spreading them adds no row.
  const rows = [
    { label: '订单编号：', value: '20260305', copied: true },
    { label: '物流单号：', value: '', copied: true },
    { label: '交易流水号：', value: '8017', copied: true },
    ...given('买家留言：', ''),
    ...given('发票：', '增值税专用发票'),
    ...sum('运费', '0.00', '+'),
    ...sum('优惠券', '100.00', '-'),
    ...sum('实付款', '9.50'),
  ]
  const writeText = vi.fn(() => Promise.resolve())
  supply(navigator, { clipboard: { writeText } })
  const page = mount(DetailRows, { rows })
  // White space is removed, so the template's line breaks don't matter.
  const texts = [...page.querySelectorAll('dl > *')].map(({ textContent }) => textContent.replace(/\s/g, ''))
  expect(texts).toEqual([
    '订单编号：20260305复制',
    '物流单号：',
    '交易流水号：8017复制',
    '发票：增值税专用发票',
    '优惠券-￥100.00',
    '实付款￥9.50',
  ])
  for (const button of page.querySelectorAll('button')) button.click()
  expect(writeText.mock.calls).toEqual([['20260305'], ['8017']])
})
