import type { InvoiceOffer, OrderCreateData } from '../contract'

export type InvoiceChoices = Pick<
  OrderCreateData,
  | 'is_invoice'
  | 'invoice_type'
  | 'invoice_title_type'
  | 'is_tax_invoice'
  | 'invoice_title'
  | 'taxpayer_number'
  | 'invoice_content'
  | 'invoice_full_address'
  | 'invoice_email'
>

export const invoiceNames: Partial<Record<number, string>> = { 1: '纸质', 2: '电子' }

/** The types of invoices that the customer can choose from. The first one is preset, so it is one that the shop gives. */
export function invoiceTypes({ invoice_type }: InvoiceOffer, choice: 'offered' | 'all') {
  const offered = invoice_type.split(',').map(Number).filter(Boolean)
  if (choice === 'offered' && offered.length) return offered
  return offered.includes(1) || !offered.includes(2) ? [1, 2] : [2, 1]
}

/** Without an invoice, and without anything typed for one. */
export const withoutInvoice = (types: readonly number[]): InvoiceChoices => ({
  is_invoice: 0,
  invoice_type: types[0] ?? 1,
  invoice_title_type: 1,
  is_tax_invoice: 0,
  invoice_title: '',
  taxpayer_number: '',
  invoice_content: '',
  invoice_full_address: '',
  invoice_email: '',
})

const emailPattern = /^[a-z\d][\w.+-]*@([a-z\d-]+\.)+[a-z]{2,}$/i

/** What a wanted invoice lacks, in the words that the customer reads. Its content is one of `contents`, if the shop has any. */
export function invoiceFault(choices: InvoiceChoices, contents: readonly string[]): string | undefined {
  if (!choices.is_invoice) return undefined
  const { invoice_type, invoice_title_type, invoice_email } = choices
  if (!choices.invoice_title) return '请填写发票抬头'
  if (invoice_title_type === 2 && !choices.taxpayer_number) return '请填写纳税人识别号'
  if (invoice_type === 1 && !choices.invoice_full_address) return '请填写发票邮寄地址'
  if (invoice_type === 2 && !invoice_email) return '请填写邮箱'
  if (invoice_type === 2 && !emailPattern.test(invoice_email ?? '')) return '请填写正确的邮箱'
  return choices.invoice_content || !contents.length ? undefined : '请选择发票内容'
}
