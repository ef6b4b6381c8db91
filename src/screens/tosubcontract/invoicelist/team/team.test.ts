/*
 * Covers the invoice list of a customer, both empty and spread over pages. A row stands for a
 * delivery and not for an invoice: the same invoice number may come back with another delivery
 * number, and both rows must stay.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Team from './team.vue'

const invoice = {
  fpdm: '044',
  fphm: '26001',
  kpje: '88.50',
  kprq: '2026-03-05',
  oldorderno: 'CK1',
  pdfbm: '',
}

beforeEach(() => {
  const { addonIsExit } = appState
  appState.addonIsExit = { fenxiao: 1 }
  // The app state is shared between tests, so the former value is put back after each one.
  onTestFinished(() => void (appState.addonIsExit = addonIsExit))
})

test('a customer without invoices reads that there are none', async () => {
  const answers = { 'order/getInvoice': { code: 0, result: [] } }
  const { shows } = openScreen(Team, '/tosubcontract/invoicelist/team/team', answers)
  await shows('暂无发票信息')
})

test('an invoice for several deliveries is listed with each of them', async () => {
  // Seven more invoices, 26011 to 26017, fill the first page up to eight rows.
  const others = Array.from({ length: 7 }, (_, index) => {
    const number = index + 11
    return { ...invoice, fphm: `260${number}`, kpje: '10.00', oldorderno: `CK${number}` }
  })
  // The page number arrives as a string. Pages after the first repeat invoice 26001 for delivery
  // CK2, so a list that dropped repeated invoice numbers would lose that row.
  const { shows, page } = openScreen(Team, '/tosubcontract/invoicelist/team/team', {
    'order/getInvoice': ({ page }) => ({
      code: 0,
      result:
        page === '1'
          ? [{ ...invoice, pdfbm: 'https://tax.example.com/1.png' }, ...others]
          : [{ ...invoice, oldorderno: 'CK2' }],
    }),
  })
  await shows('发票代码：044 发票号码：26001 开票金额：88.50 开票日期：2026-03-05 出库单号：CK1')
  await shows('发票号码：26001 开票金额：88.50 开票日期：2026-03-05 出库单号：CK2')
  await shows('发票号码：26012 开票金额：10.00 开票日期：2026-03-05 出库单号：CK12')
  // Just one row has a pdfbm, so the rows with an empty one must not render an image.
  expect([...page.querySelectorAll('img')].map(({ src }) => src)).toEqual(['https://tax.example.com/1.png'])
})
