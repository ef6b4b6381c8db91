/*
 * Draws the picture of a package from the name of its file. The name is split into a label and an
 * optional number; words in the label choose a shape, the shape prints the label in a tone derived
 * from the goods' name, and the number chooses the ground and the arrangement. All shapes share
 * one signature and return markup with fixed coordinates on a field of 400 by 400, so they can be
 * swapped, shifted and scaled as a whole.
 */
import { glyph, glyphFor } from './glyphs.ts'
import { place, text, toneOf, type Drawing, type Tone } from './svg.ts'

/** What is printed on a package. */
interface Label {
  name: string
  specification: string
  /**
   * Read along with the name when the shape is chosen, so a word in it can change the package.
   */
  maker: string
}

type Draw = (label: Label, tone: Tone) => string

/** A long name takes two lines, broken near its middle. */
function nameLines(name: string, room: number, size: number, x: number, y: number, fill: string) {
  const signs = [...name]
  // Six characters stay on one line; seven are split into four and three.
  const half = signs.length > 6 ? Math.ceil(signs.length / 2) : signs.length
  const lines = [signs.slice(0, half).join(''), signs.slice(half).join('')].filter(Boolean)
  // The lines are centred around y: one line sits on it, two lie 0.575 of the size above and
  // below, which is 164.15 and 207.85 for y 186 and size 38. Each is fitted to the room by itself,
  // so the two can differ in font size. An empty name leaves no lines and gives an empty string.
  return lines
    .map((line, index) =>
      text(line, { x, y: y + (index - (lines.length - 1) / 2) * size * 1.15, size, room, fill, weight: 700 }),
    )
    .join('')
}

/**
 * The icon begins at x 256, and the two lower texts start at 70 with a room of 180, so they end by
 * about 250 and do not run into it.
 */
const carton: Draw = ({ name, specification, maker }, tone) => `
  <path d="M330 118l28-22v190l-28 26z" fill="${tone.deep}"/>
  <path d="M52 118l28-22h278l-28 22z" fill="#fff"/>
  <rect x="52" y="118" width="278" height="194" fill="#fff"/>
  <path d="M52 118h278v112c-70 34-190-22-278 14z" fill="${tone.main}"/>
  <g opacity=".4">${place(glyph(glyphFor(name), { stroke: tone.main, weight: 1.4 }), 256, 244, 2.6)}</g>
  ${nameLines(name, 236, 38, 191, 186, '#fff')}
  ${text(specification, { x: 70, y: 274, size: 19, room: 180, fill: tone.deep, weight: 600, anchor: 'start' })}
  ${text(maker, { x: 70, y: 298, size: 15, room: 180, fill: '#5a6270', anchor: 'start' })}`

const uprightCarton: Draw = ({ name, specification, maker }, tone) => `
  <path d="M276 74l32-20v268l-32 24z" fill="${tone.deep}"/>
  <path d="M92 74l32-20h184l-32 20z" fill="#fff"/>
  <path d="M92 74l32-20h184l-32 20z" fill="${tone.main}" opacity=".6"/>
  <rect x="92" y="74" width="184" height="272" fill="${tone.main}"/>
  <circle cx="184" cy="262" r="64" fill="#fff" opacity=".16"/>
  ${place(glyph(glyphFor(name), { stroke: '#fff', weight: 1.3 }), 148, 222, 3)}
  <rect x="92" y="96" width="184" height="100" fill="#fff"/>
  ${nameLines(name, 164, 32, 184, 154, tone.deep)}
  ${text(specification, { x: 184, y: 216, size: 16, room: 164, weight: 600 })}
  ${text(maker, { x: 184, y: 334, size: 14, room: 164 })}`

const bottle: Draw = ({ name, specification, maker }, tone) => `
  <rect x="160" y="44" width="80" height="46" rx="8" fill="${tone.deep}"/>
  <path d="M166 90h68v20c30 14 48 34 48 64v154a24 24 0 0 1-24 24H142a24 24 0 0 1-24-24V174c0-30 18-50 48-64z" fill="${tone.main}"/>
  <path d="M134 176c2-22 12-34 30-44v30c-12 8-16 14-16 30v120h-14z" fill="#fff" opacity=".25"/>
  <rect x="118" y="180" width="164" height="124" fill="#fff"/>
  <rect x="118" y="180" width="164" height="8" fill="${tone.deep}"/>
  ${nameLines(name, 146, 28, 200, 232, tone.deep)}
  ${text(specification, { x: 200, y: 276, size: 15, room: 146, fill: '#3c4450', weight: 600 })}
  ${text(maker, { x: 200, y: 295, size: 12, room: 146, fill: '#5a6270' })}`

/**
 * The turn encloses the texts as well, so they follow the slant. The shift to the ground is
 * applied outside this group and therefore goes straight down.
 */
const tube: Draw = ({ name, specification, maker }, tone) => `
  <g transform="rotate(-12 200 200)">
    <path d="M42 142h12v116H42z" fill="${tone.deep}"/>
    <path d="M54 142c110 4 170 12 236 26v64c-66 14-126 22-236 26z" fill="#fff"/>
    <path d="M220 154.5c26 3.5 48 8 70 13.5v64c-22 5.5-44 10-70 13.5z" fill="${tone.main}"/>
    <rect x="290" y="174" width="58" height="52" rx="6" fill="${tone.deep}"/>
    ${place(glyph(glyphFor(name, 'drop'), { stroke: '#fff' }), 232, 178, 1.9)}
    ${nameLines(name, 146, 26, 138, 194, tone.deep)}
    ${text(specification, { x: 138, y: 228, size: 15, room: 146, fill: '#3c4450', weight: 600 })}
    ${text(maker, { x: 138, y: 246, size: 11, room: 146, fill: '#5a6270' })}
  </g>`

const pouch: Draw = ({ name, specification, maker }, tone) => `
  <path d="M94 62h212l-8 30 10 240a16 16 0 0 1-16 16H108a16 16 0 0 1-16-16l10-240z" fill="${tone.main}"/>
  <path d="M94 62h212l-4 16H98z" fill="${tone.deep}"/>
  <circle cx="200" cy="270" r="52" fill="${tone.soft}"/>
  ${place(glyph(glyphFor(name, 'leaf'), { stroke: tone.deep, weight: 1.4 }), 169, 239, 2.6)}
  ${nameLines(name, 180, 34, 200, 144, '#fff')}
  ${text(specification, { x: 200, y: 196, size: 17, room: 180, weight: 600 })}
  ${text(maker, { x: 200, y: 340, size: 13, room: 180 })}`

/** What devices show on their display. */
const readings: [words: RegExp, reading: string][] = [
  [/温/, '36.5'],
  [/血糖/, '5.6'],
  [/血氧/, '98'],
  [/雾化|制氧/, '3.0'],
]

/**
 * 体温计 shows 36.5. A device that fits no row gets the two values of a blood pressure meter, 118
 * above 76.
 */
const display = (name: string) => {
  const reading = readings.find(([words]) => words.test(name))?.[1]
  const digits = { x: 180, fill: '#8ff0d2', weight: 700 }
  return reading
    ? text(reading, { ...digits, y: 172, size: 46 })
    : text('118', { ...digits, y: 152, size: 46 }) + text('76', { ...digits, y: 194, size: 34 })
}

const device: Draw = ({ name, specification, maker }, tone) => `
  <rect x="76" y="76" width="248" height="216" rx="34" fill="#fff"/>
  <rect x="76" y="240" width="248" height="52" fill="${tone.main}"/>
  <path d="M76 240h248v18a34 34 0 0 1-34 34H110a34 34 0 0 1-34-34z" fill="${tone.main}"/>
  <rect x="100" y="98" width="200" height="112" rx="14" fill="#22364a"/>
  ${display(name)}
  ${place(glyph('heart', { stroke: '#8ff0d2' }), 238, 138, 1.5)}
  ${text(name, { x: 200, y: 232, size: 20, room: 220, fill: tone.deep, weight: 700 })}
  <circle cx="200" cy="266" r="15" fill="#fff"/>
  ${text(`${specification} ${maker}`, { x: 200, y: 64, size: 15, room: 250, fill: '#5a6270' })}`

/** Moves a low package down to the common ground line. */
const lower =
  (draw: Draw, distance: number): Draw =>
  (label, tone) =>
    place(draw(label, tone), 0, distance)

/** The shape of a package: the first row whose words occur in the name and maker. */
const forms: [words: RegExp, draw: Draw][] = [
  [/计|仪|机|雾化器/, lower(device, 52)],
  [/软膏|乳膏|凝胶|牙膏|护臀膏|乳胶剂/, lower(tube, 44)],
  [/糖浆|枇杷膏|喷雾剂|气雾剂|(液|滴剂|酒|油|露) /, bottle],
  [/饮片|茶|贴|口罩|棉|纱布|手套/, pouch],
  [/颗粒|散|丸|蛋白|维生素|钙/, uprightCarton],
]

/** A package by itself, on a field of 400 by 400. */
export function drawPackage(label: Label, tone = toneOf(label.name)): string {
  // The space between name and maker is part of the test: the bottle row wants 液 or 油 directly
  // before a space, so these count at the end of a name but not in the middle of a word. The first
  // fitting row wins, which makes 维生素E乳膏 a tube although 维生素 also stands in the last row. 阿莫西林胶囊
  // from 维康制药 fits none and gets the carton.
  const draw = forms.find(([words]) => words.test(`${label.name} ${label.maker}`))?.[1] ?? lower(carton, 32)
  return `<ellipse cx="204" cy="346" rx="136" ry="12" fill="${tone.deep}" opacity=".16"/>${draw(label, tone)}`
}

/** The views of a package in its pictures: one by itself, three in a row, and the label from near. */
const views: [first: View, ...others: View[]] = [
  [[0, 0, 1]],
  [
    [-8, 56, 0.6],
    [166, 56, 0.6],
    [54, 96, 0.74],
  ],
  [[-86, -122, 1.5]],
]
/**
 * Spots are drawn in order and later ones cover earlier ones, so the largest package of the three
 * has to stand last to be in front.
 */
type View = [x: number, y: number, scale: number][]

/** The file name is `name_specification_maker`. A number after a dash asks for another picture of the same goods. */
export function drawGoods(fileName: string): Drawing {
  // Every part of the expression is optional, so it matches whatever comes in. The lazy title
  // leaves a final dash with digits to the number: "a_b_c-2" gives "a_b_c" and "2".
  const [, title = '', number] = /^(.*?)(?:-(\d+))?$/s.exec(fileName) ?? []
  const [name = '', specification = '', maker = ''] = title.split('_')
  const tone = toneOf(name)
  const body = drawPackage({ name, specification, maker }, tone)
  const grounds = [tone.soft, '#f4f6f9', '#fff', '#eef3f8']
  // Numbers count from 1 and wrap around: 5 gives the first ground again. A 0 leads to the index
  // -1, which has no entry, and so to the fallback.
  const ground = grounds[(Number(number ?? 1) - 1) % grounds.length] ?? tone.soft
  // Three views run against four grounds, so picture 4 has the first view on the fourth ground,
  // and a pair returns only after twelve numbers.
  const view = views[(Number(number ?? 1) - 1) % views.length] ?? views[0]
  return {
    width: 400,
    height: 400,
    body: `<rect width="400" height="400" fill="${ground}"/>${view.map((spot) => place(body, ...spot)).join('')}`,
  }
}
