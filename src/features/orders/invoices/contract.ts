import { optional } from '../../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../../services/endpoint.ts'

/** An invoice as the tax office knows it. */
const noTaxInvoice = {
  /** Its code and number. */
  fpdm: '',
  fphm: '',
  /** The amount, and the day. */
  kpje: '',
  kprq: '',
  /** The number of the delivery. */
  oldorderno: '',
  /** The address of a picture of it. */
  pdfbm: '',
}

/** Answers without `result` count as refused. */
export const taxInvoices = endpoint('/api/order/getInvoice', {
  fields: typed<PageFields>(),
  extra: { result: optional([noTaxInvoice]) },
})

export type ElectronicInvoice = typeof noElectronicInvoice
const noElectronicInvoice = {
  id: '',
  order_no: '',
  create_time: '',
  nickname: '',
  pay_money: '',
  /** Its number and code. */
  invoice_id: '',
  invoice_code: '',
  /** Addresses; empty where there is no such file. */
  invoice_img_url: '',
  invoice_pdf_url: '',
}

export const electronicInvoices = endpoint('api/member/invoice', {
  fields: typed<PageFields>(),
  data: optional({ data: [noElectronicInvoice] }),
})

/** The invoice's PDF file, below the shop's address. */
export const invoicePdf = (id: string) => `api/member/downloadPdf?id=${encodeURIComponent(id)}`
