import { toCents } from '../../src/services/money.ts'
import { refuseOrder } from './refusals.ts'

/** What an invoice costs: its tax in percent, and for one on paper the postage in cents. */
const rate = 3
const postage = toCents(8)

/** An invoice that the customer wants, with the numbers that the app knows its kinds by. */
export interface Invoice {
  /** 1 on paper, 2 by e-mail. */
  invoice_type: number
  /** 1 for a person, 2 for a company. */
  invoice_title_type: number
  invoice_title: string
  taxpayer_number: string
  invoice_content: string
  invoice_full_address: string
  invoice_email: string
}

export const invoiceOffer = (isVirtual: boolean) => ({
  invoice_type: isVirtual ? '2' : '1,2',
  invoice_content_array: ['商品明细', '商品类别'],
  invoice_rate: String(rate),
})

type InvoiceFields = Partial<Record<keyof Invoice | 'is_invoice', string>>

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

export const costOf = ({ invoice_type }: Invoice) => ({ rate, postage: invoice_type === 1 ? postage : 0 })

/** Refuses an invoice that can't be written or sent. */
export function checkInvoice(invoice: Invoice, isVirtual: boolean) {
  const { invoice_type, invoice_content_array } = invoiceOffer(isVirtual)
  const refuse = (message: string) => refuseOrder('choice', message)
  if (!invoice_type.split(',').includes(String(invoice.invoice_type))) throw refuse('请选择发票类型')
  if (!invoice.invoice_title) throw refuse('请填写发票抬头')
  if (invoice.invoice_title_type === 2 && !invoice.taxpayer_number) throw refuse('请填写纳税人识别号')
  if (invoice.invoice_type === 1 && !invoice.invoice_full_address) throw refuse('请填写发票邮寄地址')
  if (invoice.invoice_type === 2 && !invoice.invoice_email.includes('@')) throw refuse('请填写正确的邮箱')
  if (!invoice_content_array.includes(invoice.invoice_content)) throw refuse('请选择发票内容')
}
