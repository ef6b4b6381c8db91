/*
 * Makes navigation entries, section titles, portraits, shop fronts, the logo and the placeholder
 * for goods. Entries and titles take their colour from the words in the name, portraits and shop
 * fronts from a computation over its characters, so the same name looks the same each time. The
 * logo and the placeholder are finished on load. The icon file is read then too, by a path
 * relative to the working directory, so importing the module throws if the process runs where that
 * path does not exist.
 */
import { readFileSync } from 'node:fs'
import { glyph, glyphFor, toneFor } from './glyphs.ts'
import { pick, place, text, toneOf, tones, type Drawing } from './svg.ts'

/** An entry of a graphic navigation: a white icon on a ground in the entry's own colour. */
export function drawEntry(name: string): Drawing {
  const { main, deep } = toneFor(name)
  return {
    width: 96,
    height: 96,
    body: `<rect width="96" height="96" rx="32" fill="${main}"/>
      <path d="M96 40v24a32 32 0 0 1-32 32H32a32 32 0 0 1-20-7C52 92 84 72 96 40z" fill="${deep}" opacity=".28"/>
      ${place(glyph(glyphFor(name), { stroke: '#fff' }), 20, 20, 2.33)}`,
  }
}

/** The title of a section of a page, for sections that have a picture as their title. */
export const drawTitle = (name: string): Drawing => ({
  width: 44 * name.length + 8,
  height: 48,
  body: text(name, { x: 4, y: 40, size: 44, fill: toneFor(name).main, weight: 800, anchor: 'start' }),
})

/** A portrait for someone without a photo: the first character of the name, or a plain head. */
export function drawHead(name: string): Drawing {
  // The first Han character anywhere in the name; an empty or a Latin name gives undefined and so
  // the plain head. Inside this function the constant hides the module's icon of the same name.
  const sign = /\p{Script=Han}/u.exec(name)?.[0]
  // The whole name sets the tone, so people who share a first character can still differ in
  // colour.
  const { main, soft } = sign ? toneOf(name) : tones.blue
  const person = `<circle cx="100" cy="80" r="34" fill="${main}" opacity=".55"/><path d="M34 200a66 66 0 0 1 132 0z" fill="${main}" opacity=".55"/>`
  const letter = text(sign ?? '', { x: 100, y: 134, size: 96, fill: main, weight: 600 })
  return {
    width: 200,
    height: 200,
    body: `<rect width="200" height="200" fill="${soft}"/>${sign ? letter : person}`,
  }
}

/** The app's own icon. */
const sign = readFileSync('src/icon.svg', 'utf8')

export const logo: Drawing = {
  width: 420,
  height: 96,
  body:
    `<svg width="96" height="96">${sign}</svg>` +
    text('Velmaro', { x: 116, y: 68, size: 62, fill: '#1264c8', weight: 700, anchor: 'start' }),
}

export const goodsWithoutPicture: Drawing = {
  width: 400,
  height: 400,
  body: `<rect width="400" height="400" fill="${tones.blue.soft}"/>
    ${place(glyph('capsule', { stroke: '#8fb4e3', weight: 1.1, fill: '#fff' }), 98, 74, 8.5)}
    ${text('暂无图片', { x: 200, y: 336, size: 30, fill: '#6d8fb9' })}`,
}

export function drawStore(name: string): Drawing {
  // An empty name has the sum 0 and thus gets the first tone, blue, along with the stock name on
  // the signboard.
  const { main, deep, soft } = pick([tones.blue, tones.green, tones.teal, tones.orange], name)
  return {
    width: 400,
    height: 300,
    body: `<rect width="400" height="300" fill="${soft}"/><rect y="256" width="400" height="44" fill="#d9dfe7"/>
      <rect x="60" y="120" width="280" height="136" fill="#fff"/><rect x="84" y="150" width="110" height="70" fill="#cfe3fb"/>
      <rect x="226" y="146" width="86" height="110" fill="${deep}"/><circle cx="300" cy="204" r="5" fill="#fff"/>
      <rect x="60" y="52" width="280" height="44" rx="6" fill="${deep}"/>
      ${text(/\p{Script=Han}/u.test(name) ? name : '康宁大药房', { x: 200, y: 84, size: 28, room: 250, weight: 700 })}
      <path d="M60 96h280l14 38H46z" fill="${main}"/>
      <path d="M116 96h56l-3 38h-62zM228 96h56l9 38h-62z" fill="#fff" opacity=".8"/>`,
  }
}
