/*
 * Draws a licence, an invoice or a QR code, with the file's name as the only input. The name
 * serves as the title, as fields joined by underscores, or as the whole content of the code.
 * Everything else on the two papers is fixed, including the note that they are samples.
 */
import qrcode from 'qrcode-generator'
import { text, type Drawing } from './svg.ts'

const lines: [label: string, value: string][] = [
  ['名称', '示例市康宁大药房有限公司'],
  ['统一社会信用代码', '91000000MA0EXAMPLE'],
  ['负责人', '周康宁'],
  ['经营范围', '药品零售、医疗器械经营'],
  ['有效期', '2024年3月1日至2029年2月28日'],
]

const line = ([label, value]: [string, string], index: number) => {
  // Rows are 52 apart, so the five stand at 232 to 440. A sixth would stand at 492, but a seventh
  // at 544 would run past the sample note at 530.
  const y = 232 + index * 52
  return (
    text(label, { x: 110, y, size: 20, fill: '#8a6d3b', anchor: 'start' }) +
    text(value, { x: 300, y, size: 22, fill: '#2c2f36', anchor: 'start' })
  )
}

/** The scan of a licence; its title is the file's name. */
export const drawLicence = (title: string): Drawing => ({
  width: 840,
  height: 600,
  body: `<rect width="840" height="600" fill="#fdf9ee"/>
    <rect x="24" y="24" width="792" height="552" fill="none" stroke="#c9a24f" stroke-width="6"/>
    <rect x="36" y="36" width="768" height="528" fill="none" stroke="#c9a24f" stroke-width="1.5"/>
    <circle cx="420" cy="88" r="30" fill="#c8372d"/><path d="M420 72v32M404 88h32" stroke="#fbe7a8" stroke-width="8"/>
    ${text(title, { x: 420, y: 170, size: 46, room: 640, fill: '#2c2f36', weight: 700 })}
    ${lines.map(line).join('')}
    <g opacity=".78" stroke="#c8372d" fill="none"><circle cx="676" cy="452" r="70" stroke-width="5"/></g>
    ${text('★', { x: 676, y: 462, size: 40, fill: '#c8372d' })}
    ${text('示例专用章', { x: 676, y: 494, size: 19, fill: '#c8372d', weight: 700 })}
    ${text('样本 仅供演示', { x: 110, y: 530, size: 18, fill: '#a08a5a', anchor: 'start' })}`,
})

/** An invoice; its buyer, number and amount are in the file's name. */
export function drawInvoice(name: string): Drawing {
  // A missing part stays blank and parts after the third are dropped. An underscore within the
  // buyer's name would therefore move the number and the amount one place on.
  const [buyer = '', number = '', amount = ''] = name.split('_')
  const brown = '#8a5a2b'
  const field = (label: string, value: string, x: number, y: number) =>
    text(label, { x, y, size: 18, fill: brown, anchor: 'start' }) +
    text(value, { x: x + 96, y, size: 20, room: 260, fill: '#2c2f36', anchor: 'start' })
  return {
    width: 840,
    height: 520,
    body: `<rect width="840" height="520" fill="#fffdf8"/>
      ${text('电子普通发票', { x: 420, y: 66, size: 36, fill: brown, weight: 700 })}
      <path d="M280 84h280M280 90h280" stroke="${brown}" stroke-width="2"/>
      <path d="M40 130h760v320H40zM40 210h760M40 370h760M520 210v160" fill="none" stroke="${brown}" stroke-width="2"/>
      ${field('购买方', buyer, 64, 178)}${field('发票号码', number, 500, 178)}
      ${field('项目', '药品及医疗器械', 64, 262)}${field('金额', amount, 548, 262)}
      ${field('价税合计', amount, 64, 418)}${field('销售方', 'Velmaro医药商城', 460, 418)}
      <ellipse cx="690" cy="320" rx="86" ry="50" fill="none" stroke="#c8372d" stroke-width="4" opacity=".7"/>
      ${text('样本 仅供演示', { x: 690, y: 326, size: 18, fill: '#c8372d', weight: 700 })}`,
  }
}

/** A QR code whose content is the file's name. */
export function drawQrCode(content: string): Drawing {
  // Type 0 lets the library choose the smallest code that holds the content, and M is the level of
  // error correction. The data must be added before make, and the modules can be read only after
  // it. Content too long for the largest code makes it throw.
  const code = qrcode(0, 'M')
  code.addData(content, 'Byte')
  code.make()
  const count = code.getModuleCount()
  let dots = ''
  for (let row = 0; row < count; row++) {
    for (let column = 0; column < count; column++) {
      // Adds a square of one unit for each dark module. The shift by 3 leaves a white margin,
      // which scanners need to find the code: the module at 0, 0 is drawn at 3, 3.
      if (code.isDark(row, column)) dots += `M${column + 3} ${row + 3}h1v1h-1z`
    }
  }
  // The margin counts on both sides, so 21 modules give 27 units, which the view box stretches to
  // 400.
  const side = count + 6
  return {
    width: 400,
    height: 400,
    body: `<svg viewBox="0 0 ${side} ${side}" width="400" height="400" shape-rendering="crispEdges"><path fill="#fff" d="M0 0h${side}v${side}H0z"/><path d="${dots}"/></svg>`,
  }
}
