/*
 * Spoils one valid invoice in a single respect per row and compares the message of `invoiceFault`,
 * then checks the order of the types that `invoiceTypes` gives and `withoutInvoice` presets.
 */
import { expect, test } from 'vitest'
import { invoiceFault, invoiceTypes, withoutInvoice, type InvoiceChoices } from './invoice'

const paper = {
  ...withoutInvoice([1]),
  is_invoice: 1,
  invoice_title: '王敏',
  invoice_full_address: '示例路 18 号',
  invoice_content: '明细',
}
const byMail = { ...paper, invoice_type: 2 }

// The fourth entry is what the shop offers as content, one item by default; the last row passes an
// empty list, so a missing content is no fault. The company row lacks an e-mail address too, but
// the taxpayer number is checked first.
test.each<[string, InvoiceChoices, string | undefined, string[]?]>([
  ['none', { ...paper, is_invoice: 0, invoice_title: '' }, undefined],
  ['one on paper for a person', paper, undefined],
  ['one without a title', { ...paper, invoice_title: '' }, '请填写发票抬头'],
  ['one on paper without an address', { ...paper, invoice_full_address: '' }, '请填写发票邮寄地址'],
  ['one for a company', { ...byMail, invoice_title_type: 2 }, '请填写纳税人识别号'],
  ['one by e-mail without an address', byMail, '请填写邮箱'],
  ['one by e-mail', { ...byMail, invoice_email: 'li.na-1@my-shop.com.cn' }, undefined],
  ['one to an address in capitals', { ...byMail, invoice_email: 'Li.Na@My-Shop.COM' }, undefined],
  ['an address without a domain', { ...byMail, invoice_email: 'li.na@shop' }, '请填写正确的邮箱'],
  ['no content chosen', { ...paper, invoice_content: '' }, '请选择发票内容'],
  ['no content offered', { ...paper, invoice_content: '' }, undefined, []],
])('an invoice is complete or not: %s', (_, choices, fault, contents = ['明细']) => {
  expect(invoiceFault(choices, contents)).toBe(fault)
})

test('an invoice begins with a type that the shop offers, even where all types can be chosen', () => {
  // '2' is read as [2]. As 1 isn't offered, 'all' puts 2 in front.
  const offer = { invoice_type: '2', invoice_content_array: [], invoice_rate: '' }
  expect(withoutInvoice(invoiceTypes(offer, 'offered'))).toMatchObject({ invoice_type: 2 })
  expect(invoiceTypes(offer, 'all')).toEqual([2, 1])
})
