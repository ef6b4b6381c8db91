/*
 * Offers, reads and checks the invoice that a customer wants with an order. The check uses the
 * same offer that the proposal sends to the app, so a type or content that wasn't offered is
 * refused.
 */
import { invoiceRate, type Invoice } from '../orders/invoice.ts'
import { refuseOrder } from './refusals.ts'

export const invoiceOffer = (isVirtual: boolean) => ({
  invoice_type: isVirtual ? '2' : '1,2',
  invoice_content_array: ['商品明细', '商品类别'],
  invoice_rate: String(invoiceRate),
})

type InvoiceFields = Partial<Record<keyof Invoice | 'is_invoice', string>>

/**
 * Refuses nothing itself. A missing type becomes NaN, which matches no offered type, so
 * checkInvoice refuses it later.
 */
export const readInvoice = (fields: InvoiceFields): Invoice | undefined =>
  fields.is_invoice === '1'
    ? {
        invoice_type: Number(fields.invoice_type),
        invoice_title_type: Number(fields.invoice_title_type),
        invoice_title: fields.invoice_title?.trim() ?? '',
        taxpayer_number: fields.taxpayer_number?.trim() ?? '',
        invoice_content: fields.invoice_content ?? '',
        invoice_full_address: fields.invoice_full_address?.trim() ?? '',
        invoice_email: fields.invoice_email?.trim() ?? '',
      }
    : undefined

/** Refuses an invoice that can't be written or sent. */
export function checkInvoice(invoice: Invoice, isVirtual: boolean) {
  const { invoice_type, invoice_content_array } = invoiceOffer(isVirtual)
  const refuse = (message: string) => refuseOrder('choice', message)
  // Compared as text with '1,2', or with '2' alone for virtual goods. Type 1 thus fails here for
  // them, and only other orders reach the check of the postal address.
  if (!invoice_type.split(',').includes(String(invoice.invoice_type))) throw refuse('请选择发票类型')
  if (!invoice.invoice_title) throw refuse('请填写发票抬头')
  if (invoice.invoice_title_type === 2 && !invoice.taxpayer_number) throw refuse('请填写纳税人识别号')
  if (invoice.invoice_type === 1 && !invoice.invoice_full_address) throw refuse('请填写发票邮寄地址')
  if (invoice.invoice_type === 2 && !invoice.invoice_email.includes('@')) throw refuse('请填写正确的邮箱')
  if (!invoice_content_array.includes(invoice.invoice_content)) throw refuse('请选择发票内容')
}
