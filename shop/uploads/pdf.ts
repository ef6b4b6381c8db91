/*
 * Writes a small PDF by hand: numbered objects, a table of their byte positions and a trailer. The
 * text is put in as hexadecimal, so the whole file is ASCII and string lengths equal byte lengths;
 * /Length and the positions depend on that.
 */
import type { Upload } from './uploads.ts'

/** A one-page PDF without an embedded font: the viewer's own Chinese font is used. */
export function writePdf(...lines: string[]): Upload {
  // The font's encoding reads big-endian pairs, so Node's little-endian bytes are swapped: 中
  // becomes 4E2D.
  const unicode = (text: string) => `<${Buffer.from(text, 'utf16le').swap16().toString('hex')}>`
  // Lines start at height 750 and go down by 32 without wrapping, so the 24th is at 14, near the
  // page's lower edge.
  const content = `BT /F 18 Tf 72 750 Td 32 TL ${lines.map((line) => `${unicode(line)} Tj T*`).join(' ')} ET`
  const font =
    '/BaseFont /STSong-Light /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> /DW 1000'
  // The order gives the numbers, from 1, by which the objects refer to each other.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>',
    `<< /Type /Font /Subtype /CIDFontType0 ${font} /FontDescriptor 7 0 R >>`,
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 4 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ]
  let text = '%PDF-1.4\n'
  const places = objects.map((object, index) => {
    const place = text.length
    text += `${index + 1} 0 obj\n${object}\nendobj\n`
    // An entry must be exactly 20 bytes long. The first object follows the nine-byte header, so
    // its entry begins with 0000000009.
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const count = objects.length + 1
  const table = `xref\n0 ${count}\n0000000000 65535 f \n${places.join('')}`
  // text.length is read before the table is appended, so it's the position of xref.
  text += `${table}trailer\n<< /Size ${count} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF\n`
  return { type: 'application/pdf', bytes: new Uint8Array(Buffer.from(text, 'latin1')) }
}
