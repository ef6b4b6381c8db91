/*
 * Opens the invoice list with one invoice that has a PDF and one that has an image, and checks
 * that neither card offers the other's file.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import InvoiceList from './invoiceList.vue'

test('each invoice has its own numbers, and only offers the files that there are', async () => {
  const invoices = [
    { id: '1', invoice_id: '26000001', invoice_code: '044', invoice_pdf_url: 'https://shop.example/1.pdf' },
    { id: '2', invoice_id: '26000002', invoice_code: '055', invoice_img_url: 'https://shop.example/2.png' },
  ]
  const { page } = openScreen(InvoiceList, '/otherpages/member/invoiceList/invoiceList', {
    'member/invoice': { data: invoices },
  })
  // Each card becomes its text from the invoice number onwards, without white space, and its image
  // address, which is undefined without an image.
  const cards = () =>
    [...page.querySelectorAll('article')].map((card) => [
      /发票号码.*/.exec(card.textContent.replace(/\s/g, ''))?.[0],
      card.querySelector('img')?.src,
    ])
  await expect.poll(cards).toEqual([
    ['发票号码：26000001发票代码：044下载发票PDF', undefined],
    ['发票号码：26000002发票代码：055点击查看电子发票', 'https://shop.example/2.png'],
  ])
})
