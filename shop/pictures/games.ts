import { drawQrCode } from './documents.ts'
import { place, text, tones, type Drawing } from './svg.ts'

const { gold, red, teal, violet } = tones

const square = (body: string): Drawing => ({ width: 200, height: 200, body })

const coin = (x: number, y: number, size: number) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><circle r="50" cy="5" fill="${gold.deep}"/><circle r="50" fill="#ffc93c"/>
  <circle r="38" fill="#ffe38a"/><path d="m0-26 8 16 18 3-13 12 3 18-16-8-16 8 3-18-13-12 18-3z" fill="${gold.main}"/></g>`

const packet = `<rect x="44" y="18" width="112" height="164" rx="16" fill="${red.main}"/>
  <path d="M44 34a16 16 0 0 1 16-16h80a16 16 0 0 1 16 16v40q-56 46-112 0z" fill="${red.deep}"/>
  <circle cx="100" cy="96" r="26" fill="#ffd257"/>${text('¥', { x: 100, y: 110, size: 38, fill: red.deep, weight: 700 })}
  <path d="M62 150h76" stroke="#ffb9a8" stroke-width="6" stroke-linecap="round"/>`

const ticket = `<path d="M18 56h164a8 8 0 0 1 8 8v20a16 16 0 0 0 0 32v20a8 8 0 0 1-8 8H18a8 8 0 0 1-8-8v-20a16 16 0 0 0 0-32V64a8 8 0 0 1 8-8z" fill="#ff7a3d"/>
  <path d="M68 64v72" stroke="#ffd9c4" stroke-width="5" stroke-dasharray="9 8"/>
  ${text('券', { x: 44, y: 112, size: 30, weight: 700 })}${text('优惠', { x: 122, y: 116, size: 42, weight: 700 })}`

const gift = `<rect x="34" y="88" width="132" height="92" rx="8" fill="${violet.main}"/><rect x="24" y="64" width="152" height="36" rx="8" fill="${violet.deep}"/>
  <path d="M86 64h28v116H86z" fill="#ffd257"/>
  <path d="M100 64C52 62 42 20 70 18c20-1 30 46 30 46zM100 64c48-2 58-44 30-46-20-1-30 46-30 46z" fill="none" stroke="#ffd257" stroke-width="12"/>`

/** A friendly face for who has won nothing. */
const none = `<circle cx="100" cy="100" r="74" fill="#dfe5ec"/><circle cx="100" cy="96" r="70" fill="#f3f6f9"/>
  <g fill="#7c8a9a"><circle cx="76" cy="86" r="8"/><circle cx="124" cy="86" r="8"/></g>
  <path d="M74 120q26 18 52 0" fill="none" stroke="#7c8a9a" stroke-width="8" stroke-linecap="round"/>
  <g fill="#ffb3a2" opacity=".7"><circle cx="58" cy="108" r="10"/><circle cx="142" cy="108" r="10"/></g>`

/** Rays from the middle, and what a game is about to both sides of its name. */
const head = (colour: string, left: string, right: string): Drawing => ({
  width: 750,
  height: 232,
  body: `<g fill="${colour}" opacity=".5">${Array.from(
    { length: 12 },
    (_, ray) => `<path d="M375 150 351-420h48z" transform="rotate(${ray * 30} 375 150)"/>`,
  ).join('')}</g>${place(left, 24, 92, 0.6)}${place(right, 616, 108, 0.55)}`,
})

const coins = coin(70, 130, 1) + coin(130, 100, 0.8)

/** The prizes and the heads of the games. */
export const gamePictures: Record<string, Drawing> = {
  'game/points': square(coin(68, 128, 0.95) + coin(132, 122, 0.95) + coin(100, 74, 0.95)),
  'game/balance': square(packet),
  'game/coupon': square(ticket),
  'game/gift': square(gift),
  'game/none': square(none),
  'game/turntable': head('#f26a4f', packet, gift),
  'game/egg': head('#8c71ea', gift, coins),
  'game/cards': head(teal.main, coins, ticket),
  'game/blindbox': {
    width: 200,
    height: 200,
    body: `<rect width="200" height="200" fill="${violet.soft}"/>${gift}${text('?', { x: 100, y: 160, size: 64, weight: 800 })}`,
  },
  // Repeated behind lists.
  'game/blindbox_ground': {
    width: 750,
    height: 750,
    body: `<rect width="750" height="750" fill="${violet.soft}"/><g opacity=".2">${place(gift, 40, 30, 1)}${place(gift, 460, 390, 1.2)}${[
      [560, 190],
      [180, 560],
    ]
      .map(([x = 0, y = 0]) => text('?', { x, y, size: 190, weight: 800, fill: violet.main }))
      .join('')}</g>`,
  },
  'game/hongbao': head('#f26a4f', packet, packet),
  'game/hongbao_list': {
    width: 200,
    height: 200,
    body: `<rect width="200" height="200" fill="${red.soft}"/>${packet}`,
  },
}

/** What a customer shares to split a red packet. Its name is his, "_", a line about the packet, a slash and the link. */
export function drawPacketPoster(name: string): Drawing {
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
