/*
 * Builds the chat's emoji as SVG drawings on a field of 100 by 100 units. Small helpers return
 * markup for strokes, dots and hearts; these fill the tables of eyes and mouths, and a face joins
 * one entry of each on a yellow disc. Four pictures that are no faces pass their own markup to the
 * same wrapper. All of it is computed once, when the module loads, so the helpers and tables must
 * stand above the map that uses them.
 */
import type { Drawing } from './svg.ts'

const ink = '#5b3a12'
const line = (path: string, colour = ink) =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`
const dot = (x: number, y = 42, size = 5) => `<circle cx="${x}" cy="${y}" r="${size}" fill="${ink}"/>`
/**
 * The path is drawn around the origin, and the scale acts before the shift, so x and y themselves
 * are not scaled. With y 48 and scale 1.3 the tip, at 30 in the path, lands at 48 + 39 = 87.
 */
const heart = (x: number, y: number, scale: number) =>
  `<path transform="translate(${x} ${y}) scale(${scale})" d="M0 30C-46 0-26-32 0-12 26-32 46 0 0 30z" fill="#e5533d"/>`

const eyes = {
  open: dot(34) + dot(66),
  happy: line('M26 44q8-10 16 0M58 44q8-10 16 0'),
  wink: dot(34) + line('M58 42h16'),
  hearts: heart(33, 40, 0.34) + heart(67, 40, 0.34),
  shut: line('M26 42q8 8 16 0M58 42q8 8 16 0'),
  angry: line('M24 32l16 8M76 32l-16 8') + dot(36, 46) + dot(64, 46),
  dark: `<path d="M18 34h64v4c0 18-26 18-28 2h-8c-2 16-28 16-28-2z" fill="#2b2f36"/>`,
}
const mouths = {
  smile: line('M30 62q20 18 40 0'),
  laugh: `<path d="M28 58h44c0 30-44 30-44 0z" fill="#8c2f1c"/>`,
  sad: line('M32 72q18-16 36 0'),
  round: `<ellipse cx="50" cy="70" rx="8" ry="10" fill="#8c2f1c"/>`,
  flat: line('M36 68h28'),
}
const tears = '<path d="M34 52c-8 12-8 20 0 20s8-8 0-20zM66 52c-8 12-8 20 0 20s8-8 0-20z" fill="#4aa3f0"/>'
const blush =
  '<g fill="#f2875c" opacity=".7"><circle cx="22" cy="58" r="8"/><circle cx="78" cy="58" r="8"/></g>'

const drawing = (body: string): Drawing => ({ width: 100, height: 100, body })
/**
 * Later markup covers earlier markup: the extra part lies on the disc but below the eyes and the
 * mouth.
 */
const face = (look: keyof typeof eyes, mouth: keyof typeof mouths, more = '') =>
  drawing(`<circle cx="50" cy="50" r="46" fill="#fcd04b"/>${more}${eyes[look]}${mouths[mouth]}`)

/** The chat's emoji, by the names of their files. */
export const emoji: Record<string, Drawing> = {
  'emoji/smile': face('open', 'smile'),
  'emoji/laugh': face('happy', 'laugh'),
  'emoji/wink': face('wink', 'smile'),
  'emoji/love': face('hearts', 'smile'),
  'emoji/shy': face('happy', 'smile', blush),
  'emoji/cool': face('dark', 'smile'),
  'emoji/surprise': face('open', 'round'),
  'emoji/speechless': face('open', 'flat'),
  'emoji/sleep': face('shut', 'round'),
  'emoji/sad': face('open', 'sad'),
  'emoji/cry': face('shut', 'sad', tears),
  'emoji/angry': face('angry', 'sad'),
  'emoji/thumb': drawing(
    '<path d="M10 46h18v44H10z" fill="#2f7de1"/><path d="M34 48l16-38c14 0 14 14 9 28h26c10 0 8 14 5 22l-6 22c-2 6-6 8-12 8H34z" fill="#fcd04b"/>',
  ),
  'emoji/ok': drawing(
    `<circle cx="50" cy="50" r="46" fill="#3aa655"/><path d="m28 52 16 16 30-34" fill="none" stroke="#fff" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/>`,
  ),
  'emoji/heart': drawing(heart(50, 48, 1.3)),
  'emoji/flower': drawing(
    `${line('M50 52v42M50 78q18 2 22-14', '#3aa655')}<circle cx="50" cy="32" r="26" fill="#e5533d"/>${line('M38 26q12 20 24 0M34 36q16 18 32 0', '#b93723')}`,
  ),
}
