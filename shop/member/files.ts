import { writePdf } from '../uploads/pdf.ts'

/** The documents of the first sale to a customer. The file name is the customer's id. */
export const firstSaleFiles = {
  'upload/firstsale/101.pdf': writePdf(
    '首营资料（示例）',
    '康宁大药房',
    '营业执照、药品经营许可证、采购委托书',
  ),
}
