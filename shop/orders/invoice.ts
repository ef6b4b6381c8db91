import { toCents } from '../../src/services/money.ts'

/** What an invoice costs: its tax in percent, and for one on paper the postage in cents. */
export const invoiceRate = 3
const postage = toCents(8)

/** An invoice that the customer wants, with the numbers by which the app knows its kinds. */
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

export const costOf = ({ invoice_type }: Invoice) => ({
  rate: invoiceRate,
  postage: invoice_type === 1 ? postage : 0,
})
