/*
 * Draws a poster of 600 by 960 with a red packet, the customer's name, a line of text and a QR
 * code for the link. The packet is fixed markup built once on load; the rest is laid out anew for
 * each name.
 */
import { drawQrCode } from './documents.ts'
import { place, text, tones, type Drawing } from './svg.ts'

const { red } = tones

/**
 * Drawn around x = 100, so that a scale of 0.8 and a shift of 220 put its middle at 300, the
 * middle of the poster.
 */
const packet = `<rect x="44" y="18" width="112" height="164" rx="16" fill="${red.main}"/>
  <path d="M44 34a16 16 0 0 1 16-16h80a16 16 0 0 1 16 16v40q-56 46-112 0z" fill="${red.deep}"/>
  <circle cx="100" cy="96" r="26" fill="#ffd257"/>${text('¥', { x: 100, y: 110, size: 38, fill: red.deep, weight: 700 })}
  <path d="M62 150h76" stroke="#ffb9a8" stroke-width="6" stroke-linecap="round"/>`

/**
 * The picture that a customer shares to split a red packet. Its name has the customer's name, "_", a line about the
 * packet, a slash and the link.
 */
export function drawPacketPoster(name: string): Drawing {
  // Only the first slash separates; the others are put back when the link is joined, so
  // "Li_Hi/a/b" gives the link "a/b".
  const [words = '', ...link] = name.split('/')
  const [inviter = '', line = ''] = words.split('_')
  return {
    width: 600,
    height: 960,
    body: `<rect width="600" height="960" fill="${red.deep}"/><circle cx="300" cy="-60" r="500" fill="${red.main}"/>
      <circle cx="300" cy="120" r="94" fill="#fff3d0"/>${place(packet, 220, 40, 0.8)}
      ${text(inviter, { x: 300, y: 264, size: 34, room: 480, fill: '#fff3d0', weight: 600 })}
      ${text('邀你瓜分现金红包', { x: 300, y: 336, size: 54, fill: '#fff3d0', weight: 700 })}
      ${text(line, { x: 300, y: 394, size: 32 })}
      <rect x="100" y="450" width="400" height="440" rx="24" fill="#fff"/>
      ${place(drawQrCode(link.join('/')).body, 130, 470, 0.85)}
      ${text('扫码加入队伍', { x: 300, y: 868, size: 26, fill: '#4b5159' })}`,
  }
}
