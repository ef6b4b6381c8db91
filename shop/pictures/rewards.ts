import { drawQrCode } from './documents.ts'
import { place, text, tones, type Drawing, type Tone } from './svg.ts'

const { red, gold } = tones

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

const box = ({ main, deep }: Tone) => `
  <rect x="6" y="46" width="108" height="74" rx="4" fill="${main}"/><rect y="26" width="120" height="28" rx="5" fill="${deep}"/>
  <path d="M50 26h20v94H50z" fill="#fbd774"/>
  <path d="M60 26C24 26 12-14 37-14c18 0 23 40 23 40zM60 26c36 0 48-40 23-40-18 0-23 40-23 40z" fill="none" stroke="#fbd774" stroke-width="9"/>`

const cake = `
  <rect x="10" y="66" width="120" height="54" rx="8" fill="#fff3e0"/><path d="M10 84c15 18 25-8 40 6s25-8 40 4 25-10 40 2V74a8 8 0 0 0-8-8H18a8 8 0 0 0-8 8z" fill="#f58fb1"/>
  <path d="M40 66V38M70 66V32M100 66V38" stroke="#fff" stroke-width="8" stroke-linecap="round"/>
  <g fill="#fbd774"><circle cx="40" cy="26" r="7"/><circle cx="70" cy="20" r="7"/><circle cx="100" cy="26" r="7"/></g>`

const head = (colour: string, body: string): Drawing => ({
  width: 750,
  height: 260,
  body: `<rect width="750" height="260" fill="${colour}"/>${confetti}${body}`,
})

const hill = '<circle cx="375" cy="330" r="250" fill="#000" opacity=".08"/>'

/** The heads of the gifts and of the invitation of friends. */
export const rewardPictures: Record<string, Drawing> = {
  'gift/birthday': head(tones.pink.main, hill + place(cake, 292, 78, 1.2)),
  'gift/festival': head(red.main, hill + place(box(gold), 303, 84, 1.2)),
  'invite_friends/banner': head(
    '#d4281c',
    place(box(tones.violet), 120, 120, 0.9) +
      place(box(gold), 315, 90, 1.2) +
      place(box(tones.teal), 530, 120, 0.9),
  ),
}

/** What a customer shares to invite others. Its name is the customer's, a slash and the link. */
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
