import { writePdf } from '../uploads/pdf.ts'

const line = '________________'

/** Forms to print and fill in. */
export const templateFiles = {
  'upload/template/采购委托书.pdf': writePdf(
    '采购委托书',
    `兹委托 ${line} 同志（身份证号 ${line}）`,
    '代表我单位办理药品采购、收货和结算事宜。',
    `委托期限：${line} 至 ${line}`,
    `委托单位（盖章）：${line}`,
  ),
}
