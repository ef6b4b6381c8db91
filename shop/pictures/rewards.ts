/*
 * Draws the poster of 600 by 900 with which a customer invites others: a headline on red, and
 * below it a white card with the name and the QR code of the link. The confetti is the same for
 * all posters and is built once on load.
 */
import { drawQrCode } from './documents.ts'
import { place, text, tones, type Drawing } from './svg.ts'

const { red } = tones

/**
 * Each piece turns around its own corner, so it stays where it was put. The poster scales them by
 * 0.8, which brings the piece at x 700 to 560, inside the width of 600.
 */
const confetti = [
  [70, 60, 20],
  [180, 34, -30],
  [300, 70, 45],
  [520, 40, 10],
  [640, 84, -20],
  [700, 30, 60],
]
  .map(
    ([x = 0, y = 0, turn = 0], index) =>
      `<rect x="${x}" y="${y}" width="16" height="8" rx="2" fill="${index % 2 ? '#fbd774' : '#fff'}" opacity=".8" transform="rotate(${turn} ${x} ${y})"/>`,
  )
  .join('')

/** The picture that a customer shares to invite others. Its name has the customer's name, a slash and the link. */
export function drawPoster(name: string): Drawing {
  const [inviter = '', ...link] = name.split('/')
  const code = drawQrCode(link.join('/')).body
  return {
    width: 600,
    height: 900,
    body: `<rect width="600" height="900" fill="${red.main}"/>${place(confetti, 0, 10, 0.8)}
      ${text('邀您一起采购好药', { x: 300, y: 170, size: 56, fill: '#fff3d0', weight: 700 })}
      ${text('注册即送新客好礼', { x: 300, y: 230, size: 32, fill: '#fff' })}
      <rect x="60" y="280" width="480" height="540" rx="24" fill="#fff"/>
      ${text(inviter, { x: 300, y: 344, size: 32, room: 420, fill: '#1f2329', weight: 600 })}
      ${place(code, 130, 370, 0.85)}
      ${text('扫码注册 Velmaro医药商城', { x: 300, y: 770, size: 26, fill: '#4b5159' })}`,
  }
}
