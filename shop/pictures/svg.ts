/** The parts that all drawings are made of. Sizes are in the units of a drawing's own view box. */

export interface Drawing {
  width: number
  height: number
  body: string
}

/** One hue in the three strengths that a flat drawing needs. */
export interface Tone {
  main: string
  deep: string
  soft: string
}

export const tones = {
  blue: { main: '#2f7de1', deep: '#1c5db8', soft: '#e9f2fd' },
  teal: { main: '#16a394', deep: '#0b7a6f', soft: '#e4f6f4' },
  green: { main: '#3aa655', deep: '#257a3b', soft: '#e9f6ec' },
  orange: { main: '#f08a2c', deep: '#c4660f', soft: '#fef2e6' },
  red: { main: '#e5533d', deep: '#b93723', soft: '#fdedea' },
  pink: { main: '#e0568b', deep: '#b23767', soft: '#fdecf3' },
  violet: { main: '#7a68d8', deep: '#5747ad', soft: '#f0eefb' },
  gold: { main: '#d9a124', deep: '#a67710', soft: '#fcf5e3' },
} satisfies Record<string, Tone>

export type ToneName = keyof typeof tones

/** Picks an item by name: the same one for the same name. */
export function pick<Item>(list: readonly [Item, ...Item[]], name: string): Item {
  let sum = 0
  for (const letter of name) sum = (sum * 31 + (letter.codePointAt(0) ?? 0)) % 100_003
  return list[sum % list.length] ?? list[0]
}

export const toneOf = (name: string): Tone =>
  pick([tones.blue, tones.teal, tones.green, tones.orange, tones.red, tones.violet, tones.pink], name)

/** Texts come from URLs and must not become markup. */
const escape = (text: string) =>
  text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`).replace(/\p{Cc}/gu, '')

/** The width of a text in ems: a Chinese character fills the square, a Latin one about half of it. */
const breadth = (text: string) =>
  [...text].reduce((sum, sign) => sum + (/[\u2e80-\uffff]/.test(sign) ? 1 : 0.58), 0)

interface TextStyle {
  x: number
  y: number
  /** The largest font size; a text too long for `room` gets a smaller one. */
  size: number
  room?: number
  fill?: string
  weight?: number
  anchor?: 'start' | 'middle' | 'end'
}

export function text(content: string, style: TextStyle): string {
  const { x, y, size, room = Infinity, fill = '#fff', weight = 400, anchor = 'middle' } = style
  const fitted = Math.min(size, room / Math.max(breadth(content), 1))
  return `<text x="${x}" y="${y}" font-size="${fitted.toFixed(1)}" fill="${fill}" font-weight="${weight}" text-anchor="${anchor}">${escape(content)}</text>`
}

export const place = (body: string, x: number, y: number, scale = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${body}</g>`

/** The whole file; `scale` makes it larger or smaller without changing the drawing. */
export const toSvg = ({ width, height, body }: Drawing, scale = 1) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.round(width * scale)}" height="${Math.round(height * scale)}" viewBox="0 0 ${width} ${height}" font-family="system-ui, 'PingFang SC', 'Noto Sans CJK SC', 'Noto Sans SC', sans-serif">${body}</svg>`
