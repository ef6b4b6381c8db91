/*
 * Derives invoices from completed orders whenever they are asked for; number, amount and file id
 * are all computed from the order and never kept as an invoice record. Both routes list the same
 * orders of a member, each under its own field names, and the second adds a PDF link. The id in
 * that link leads back to the order in invoiceFile, which writes the PDF and serves it.
 */
import { createHmac, randomBytes } from 'node:crypto'
import { electronicInvoices, invoicePdf, taxInvoices } from '../../src/features/orders/invoices/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { writePdf } from '../uploads/pdf.ts'
import { serveFile } from '../uploads/uploads.ts'
import { timeOf } from './events.ts'
import type { Order } from './order.ts'

/** The invoice is written when the goods have arrived. */
export const isInvoiced = ({ receipt_type, invoice, status }: Order) =>
  (receipt_type > 1 || invoice !== undefined) && status === 'completed'

const code = '044002600111'
/**
 * Order 12 gets 26000012, so the number follows from the order id alone and is the same in both
 * lists, the picture's name and the PDF.
 */
const numberOf = ({ order_id }: Order) => String(26_000_000 + order_id)
const amountOf = ({ money }: Order) => formatCents(money.pay_money)

export const invoicePicture = (order: Order, origin: string) =>
  `${origin}/upload/invoice/${order.buyer.nickname}_${numberOf(order)}_¥${amountOf(order)}.png`

/**
 * Drawn anew whenever the module loads, so PDF links from before a restart match no order and end
 * in a 404.
 */
const secret = randomBytes(16)

/** The file is loaded without a login, so its id must be impossible to guess. */
const fileId = ({ order_id }: Order) => createHmac('sha256', secret).update(String(order_id)).digest('hex')

/** A customer's invoices, the newest first. */
const invoicesFor = ({ member, shop, fields }: Pick<Call, 'member' | 'shop'> & { fields: object }) =>
  pageOf(shop.orders.of(member().member_id).filter(isInvoiced).reverse(), fields).list

export const invoiceRoutes = [
  on(taxInvoices, (call) => {
    // The order number only changes its prefix here: DD17000000000012 becomes CK17000000000012.
    const result = invoicesFor(call).map((order) => ({
      fpdm: code,
      fphm: numberOf(order),
      kpje: amountOf(order),
      kprq: timeStampTurnTime(timeOf(order, 'completed'), true),
      oldorderno: `CK${order.order_no.slice(2)}`,
      pdfbm: invoicePicture(order, call.origin),
    }))
    return ok(undefined, { result })
  }),

  on(electronicInvoices, (call) => {
    const data = invoicesFor(call).map((order) => ({
      id: fileId(order),
      order_no: order.order_no,
      create_time: timeStampTurnTime(timeOf(order, 'completed')),
      nickname: order.buyer.nickname,
      pay_money: amountOf(order),
      invoice_id: numberOf(order),
      invoice_code: code,
      invoice_img_url: invoicePicture(order, call.origin),
      invoice_pdf_url: `${call.origin}/${invoicePdf(fileId(order))}`,
    }))
    return ok({ data })
  }),
]

/** The PDF file of an invoice. */
export function invoiceFile({ orders, uploads }: ShopState, id = ''): Response {
  // The id can't be turned back into an order, so it is recomputed for each invoiced order until
  // one matches. The default empty id matches none, as a digest has 64 hex digits.
  const order = orders.all.find((other) => isInvoiced(other) && fileId(other) === id)
  if (!order) return new Response('', { status: 404 })
  const path = `upload/invoice/${id}.pdf`
  const { nickname } = order.buyer
  uploads.set(
    path,
    writePdf(
      '电子普通发票（示例）',
      `购买方：${nickname}`,
      `发票号码：${numberOf(order)}`,
      `金额：¥${amountOf(order)}`,
    ),
  )
  return serveFile(uploads, path)
}
