/*
 * Draws the app's own pictures as SVG, chosen by their path. Small builders make the shapes that
 * recur, such as icons, tags and backgrounds, while larger scenes are written out as constants.
 * All of these are built once, when the module loads, and collected in a table by path. A request
 * tries the tab icons first, then the table, the colour schemes and the plain backgrounds, and
 * ends with a single icon, so an unknown path gets a picture too.
 */
import { drawAdvert } from './adverts.ts'
import { glyph, glyphFor, type GlyphName } from './glyphs.ts'
import { drawHead } from './siteIcons.ts'
import { place, text, tones, type Drawing } from './svg.ts'

const { blue, gold, red, orange } = tones
const theme = '#1264c8'
/**
 * Each entry also becomes a coupon background in the table below, under a path that contains its
 * name. A colour added here is therefore served without further code.
 */
const themes = { blue: theme, green: '#0b7a4b', pink: '#c2185b', golden: '#8c5a00' }
const grey = '#686f78'

/**
 * The scale of 4 makes a glyph of 24 units fill the 96 by 96 picture. Without a fill, the glyph is
 * drawn in the stroke colour alone.
 */
const icon = (name: GlyphName, stroke: string, fill?: string): Drawing => ({
  width: 96,
  height: 96,
  body: place(glyph(name, { stroke, fill, weight: 1.6 }), 0, 0, 4),
})

const tag = (words: string, colour: string): Drawing => {
  // Allows 22 units for each character, the same as the font size, and 20 for the two ends: three
  // characters give 86, two give 64. This suits Chinese characters, which are as wide as they are
  // high; Latin letters would leave spare room.
  const width = words.length * 22 + 20
  return {
    width,
    height: 34,
    body: `<rect width="${width}" height="34" rx="6" fill="${colour}"/>${text(words, { x: width / 2, y: 25, size: 22, weight: 600 })}`,
  }
}

/** A coupon or red packet that customers can get for points. */
const reward = (name: GlyphName, colour: string, soft: string): Drawing => ({
  width: 400,
  height: 400,
  body: `<rect width="400" height="400" fill="${soft}"/><circle cx="200" cy="200" r="120" fill="#fff"/>${place(glyph(name, { stroke: colour, weight: 1.4 }), 128, 128, 6)}`,
})

/**
 * A coloured ground with two faint circles. Their places are shares of the picture's size, but
 * both radii depend on the height alone, so they stay round in wide pictures. At 750 by 240 the
 * light one has its centre at 660, 24 and a radius of 168, so it runs over the top and right edges
 * and is cut off there.
 */
const ground = (width: number, height: number, colour: string, deep: string): Drawing => ({
  width,
  height,
  body: `<rect width="${width}" height="${height}" fill="${colour}"/>
    <circle cx="${width * 0.88}" cy="${height * 0.1}" r="${height * 0.7}" fill="#fff" opacity=".12"/>
    <circle cx="${width * 0.1}" cy="${height * 1.1}" r="${height * 0.6}" fill="${deep}" opacity=".3"/>`,
})

/**
 * Returns bare markup without a size, because it is placed inside larger scenes. A shut shop gets
 * greyer colours, and lines of a shutter in place of the door knob. The roof comes after the wall
 * and must stay there, as it covers the wall's upper edge. The lowest point is 246 + 8 = 254,
 * which the scenes use to stand the shop on their ground.
 */
const shopFront = (shut: boolean) => `
  <rect x="70" y="96" width="260" height="150" fill="#fff"/>
  <rect x="92" y="136" width="88" height="66" fill="${shut ? '#c9d3df' : '#cfe3fb'}"/>
  <rect x="204" y="128" width="100" height="118" fill="${shut ? '#b4c0ce' : blue.main}"/>
  ${shut ? '<path d="M204 146h100M204 164h100M204 182h100M204 200h100M204 218h100" stroke="#98a6b6" stroke-width="3"/>' : '<circle cx="290" cy="190" r="5" fill="#fff"/>'}
  <path d="M56 56h288l12 46H44z" fill="${shut ? '#8296ad' : blue.main}"/>
  <path d="M104 56h48l-4 46h-52zM200 56h48l4 46h-52zM296 56h48l12 46h-52z" fill="#fff" opacity=".75"/>
  <rect x="40" y="246" width="320" height="8" rx="4" fill="${shut ? '#93a3b5' : '#a9c8ee'}"/>`

/**
 * The moon and the stars use the coordinates of the closed shop's picture, which is 750 wide, and
 * are put into it without being moved or scaled.
 */
const moon = '<path d="M560 70a44 44 0 1 0 40 62 36 36 0 0 1-40-62z" fill="#f6d98b"/>'
const stars =
  '<g fill="#fff"><circle cx="96" cy="84" r="4"/><circle cx="164" cy="48" r="3"/><circle cx="660" cy="70" r="4"/><circle cx="500" cy="44" r="3"/></g>'

/**
 * SVG paints in order, so the shadow and clouds come first and the bag last. Shop and phone share
 * one ground line: the shop, scaled by 0.9, ends at 88 + 254 × 0.9 = 316.6, and the phone at 60 +
 * 256 = 316, both close to the middle of the shadow at 318. Whoever moves or scales one of them
 * must adjust the others.
 */
const login: Drawing = {
  width: 750,
  height: 360,
  body: `<rect width="750" height="360" fill="${blue.soft}"/>
    <ellipse cx="375" cy="318" rx="300" ry="14" fill="#cfe0f5"/>
    <circle cx="600" cy="96" r="54" fill="#fff"/><circle cx="140" cy="120" r="36" fill="#fff"/>
    ${place(shopFront(false), 40, 88, 0.9)}
    <rect x="440" y="60" width="148" height="256" rx="20" fill="#24405f"/>
    <rect x="450" y="76" width="128" height="218" rx="8" fill="#fff"/>
    <circle cx="514" cy="136" r="28" fill="${blue.soft}"/>
    ${place(glyph('member', { stroke: blue.main, weight: 1.8 }), 494, 115, 1.7)}
    <rect x="466" y="180" width="96" height="18" rx="9" fill="#e6ebf2"/>
    <rect x="466" y="208" width="96" height="18" rx="9" fill="#e6ebf2"/>
    <rect x="466" y="244" width="96" height="26" rx="13" fill="${blue.main}"/>
    <rect x="600" y="214" width="74" height="62" rx="12" fill="${gold.main}"/>
    <path d="M616 214v-18a21 21 0 0 1 42 0v18" fill="none" stroke="${gold.deep}" stroke-width="9"/>
    <circle cx="637" cy="240" r="8" fill="#fff"/><path d="M634 244h6v16h-6z" fill="#fff"/>`,
}

/**
 * The shop is scaled by 1.2 and ends at 76 + 254 × 1.2 = 380.8, just where the dark ground begins
 * at 380. The sign and its words are in one group, so that they are tilted together.
 */
const closed: Drawing = {
  width: 750,
  height: 460,
  body: `<rect width="750" height="460" fill="#3d5573"/>${stars}${moon}
    <path d="M0 380h750v80H0z" fill="#33485f"/>${place(shopFront(true), 135, 76, 1.2)}
    <g transform="rotate(-5 375 250)"><rect x="392" y="262" width="96" height="42" rx="6" fill="#fff"/>
    ${text('已打烊', { x: 440, y: 292, size: 25, fill: '#3d5573', weight: 700 })}</g>`,
}

/**
 * The parts are painted one over another: the whole box, its darker right side, the opening, and
 * then the two flaps, which have to cover the edges of the opening.
 */
const emptyBox: Drawing = {
  width: 400,
  height: 300,
  body: `<ellipse cx="200" cy="252" rx="130" ry="14" fill="#e3e9f1"/>
    <path d="M104 134l96-34 96 34v86l-96 34-96-34z" fill="#d5e2f3"/>
    <path d="M200 168l96-34v86l-96 34z" fill="#b7cdea"/><path d="M104 134l96-34 96 34-96 34z" fill="#8fb0da"/>
    <path d="M104 134l-30 30 96 34 30-30zM296 134l30 30-96 34-30-30z" fill="#e7eff9"/>
    <circle cx="300" cy="76" r="7" fill="#cfe0f5"/><circle cx="110" cy="84" r="5" fill="#cfe0f5"/>
    <path d="M196 52c16-10 28 6 14 18-8 6-10 8-10 16" fill="none" stroke="#8fb0da" stroke-width="6" stroke-linecap="round"/>`,
}

/**
 * There is no filled ground, only a faint white circle, so the colour of the page shows through
 * around the present.
 */
const present: Drawing = {
  width: 400,
  height: 300,
  body: `<circle cx="200" cy="150" r="130" fill="#fff" opacity=".2"/>
    <rect x="106" y="150" width="188" height="120" fill="${red.main}"/><rect x="92" y="112" width="216" height="44" rx="6" fill="${red.deep}"/>
    <path d="M184 112h32v158h-32z" fill="#fbd774"/>
    <path d="M200 112c-60 0-80-70-38-70 30 0 38 70 38 70zM200 112c60 0 80-70 38-70-30 0-38 70-38 70z" fill="none" stroke="#fbd774" stroke-width="14"/>`,
}

/**
 * The list gives the centres of the coins. The upper coin stands last because it overlaps the two
 * lower ones and has to lie on top. The inner arrays have the type number[], which doesn't promise
 * two elements; the defaults of 0 cover that and are not used by these three pairs. The sign is
 * set 17 below the centre because its y is the baseline of the text.
 */
const coins: Drawing = {
  width: 200,
  height: 200,
  body: [
    [62, 132],
    [138, 140],
    [100, 82],
  ]
    .map(
      ([x = 0, y = 0]) =>
        `<circle cx="${x}" cy="${y}" r="46" fill="${gold.main}"/><circle cx="${x}" cy="${y}" r="36" fill="#fbd774"/>` +
        text('¥', { x, y: y + 17, size: 48, fill: gold.deep, weight: 700 }),
    )
    .join(''),
}

/**
 * The tails come first so that the band hides their inner ends: the left tail reaches to 90, while
 * the band already starts at 56.
 */
const ribbon: Drawing = {
  width: 560,
  height: 120,
  body: `<path d="M0 34h90v76H0l26-38zM560 34h-90v76h90l-26-38z" fill="${red.deep}"/>
    <rect x="56" y="10" width="448" height="84" rx="10" fill="${red.main}"/>
    ${text('新人注册有礼', { x: 280, y: 68, size: 46, fill: '#fff3d0', weight: 700 })}`,
}

const uploadTile: Drawing = {
  width: 320,
  height: 220,
  body: `<rect width="320" height="220" rx="12" fill="#f1f6fd"/>
    <rect x="10" y="10" width="300" height="200" rx="8" fill="none" stroke="#b9d0ee" stroke-width="2" stroke-dasharray="8 6"/>
    <g fill="#dfeafa"><rect x="34" y="36" width="92" height="14" rx="7"/><rect x="34" y="170" width="150" height="12" rx="6"/><circle cx="264" cy="160" r="26"/></g>`,
}

/**
 * The mark is path data in the picture's own coordinates and has to be centred on the disc at 375,
 * 190 by the caller. A small m at the start of a path counts as absolute, and the pairs after it
 * are relative: the tick runs from 332 by way of 362 to 420, and the cross fills 343 to 407 across
 * and 158 to 222 down.
 */
const outcome = (colour: string, soft: string, mark: string): Drawing => ({
  width: 750,
  height: 360,
  body: `<rect width="750" height="360" fill="${soft}"/>
    <circle cx="375" cy="190" r="128" fill="#fff" opacity=".6"/><circle cx="375" cy="190" r="92" fill="${colour}"/>
    <path d="${mark}" fill="none" stroke="#fff" stroke-width="16" stroke-linecap="round" stroke-linejoin="round"/>
    <g fill="${colour}" opacity=".4"><circle cx="178" cy="112" r="9"/><circle cx="566" cy="84" r="12"/><circle cx="600" cy="256" r="7"/><circle cx="148" cy="262" r="12"/></g>`,
})

/** An arrow to the menu in the browser's upper right corner. */
const toMenu: Drawing = {
  width: 320,
  height: 240,
  body: `<path d="M60 210C90 110 160 60 280 44M232 16l50 28-36 44" fill="none" stroke="#fff" stroke-width="10"
    stroke-linecap="round" stroke-linejoin="round"/>`,
}

/** A line beside a heading, which gets thicker towards it. */
const flourish = (towards: 'left' | 'right'): Drawing => ({
  width: 80,
  height: 16,
  body: `<path d="${towards === 'right' ? 'M0 8 72 4v8z' : 'M80 8 8 4v8z'}" fill="${theme}" opacity=".6"/>`,
})

/**
 * The radius of 53 plus half the line's width makes 54.5, so the dashed edge just fits into the
 * half width of 56.
 */
const groupPlace = (sign: string): Drawing => ({
  width: 112,
  height: 112,
  body: `<circle cx="56" cy="56" r="53" fill="#f4f6f9" stroke="#b9c3cf" stroke-width="3" stroke-dasharray="9 7"/>${text(sign, { x: 56, y: 76, size: 56, fill: '#98a6b6' })}`,
})

/** How groups work, step by step. */
const playing = (...steps: string[]): Drawing => ({
  width: 702,
  height: 380,
  body: `<rect width="702" height="380" fill="#fff"/>${text('拼团玩法', { x: 351, y: 68, size: 34, fill: '#1f2329', weight: 700 })}${steps
    .map(
      (step, index) =>
        `<circle cx="130" cy="${132 + index * 84}" r="26" fill="${theme}"/>` +
        text(String(index + 1), { x: 130, y: 143 + index * 84, size: 30, weight: 700 }) +
        text(step, { x: 180, y: 143 + index * 84, size: 30, fill: '#4b5159', anchor: 'start' }),
    )
    .join('')}`,
})

/** By path in the folder of the app's own pictures. */
const drawings: Record<string, Drawing> = {
  'member/login': login,
  storeclose: closed,
  pay_success: outcome('#1b9a59', '#e6f5ee', 'm332 192 30 30 58-62'),
  pay_fail: outcome(red.main, '#fdeeec', 'm343 158 64 64m0-64-64 64'),
  invite_friends_share: toMenu,
  'common-empty': emptyBox,
  register_reward_img: present,
  register_reward_money: coins,
  register_reward_head: ribbon,
  qualificationBg: uploadTile,
  cameraIcon: icon('camera', theme),
  editIcon: icon('edit', theme),
  phoneIcon: icon('phone', theme),
  'index/VIP': tag('会员价', gold.deep),
  'index/discount': tag('折扣', red.main),
  'guess-like': {
    width: 360,
    height: 56,
    body: `${text('猜你喜欢', { x: 180, y: 42, size: 36, weight: 700, fill: '#1f2329' })}<path d="M20 28h60M280 28h60" stroke="${red.main}" stroke-width="4" stroke-linecap="round"/>`,
  },
  'salesman/l_common12': {
    width: 120,
    height: 64,
    body: `<rect width="120" height="64" rx="12" fill="#ffdcd7"/>`,
  },
  'salesman/l_common28': icon('pin', '#fff'),
  'goods/l-joinCar': icon('cart', '#fff'),
  'order/time': icon('clock', grey),
  'goods/hot': { width: 80, height: 44, body: `<rect width="80" height="44" fill="${orange.deep}"/>` },
  seckill: {
    width: 750,
    height: 88,
    body: `<rect width="750" height="88" fill="${red.main}"/>${place(glyph('flash', { stroke: '#ffe08a', weight: 2 }), 196, 24, 1.7)}${text('整点开抢 数量有限', { x: 392, y: 56, size: 32, weight: 700 })}`,
  },
  'goods/detail_discount_tag': tag('限时折扣', gold.deep),
  'goods/detail_seckill_tag': tag('限时秒杀', gold.deep),
  'goods/detail_topics_tag': tag('专题活动', gold.deep),
  'goods/detail_bargain_tag': tag('砍价', gold.deep),
  'goods/detail_pintuan_tag': tag('拼团', gold.deep),
  'goods/detail_groupbuy_tag': tag('团购', gold.deep),
  'goods/detail_presale_tag': tag('预售', gold.deep),
  'rebate/fanli': tag('拼团返利', gold.deep),
  'point/coupon': reward('coupon', theme, blue.soft),
  'point/gift': reward('gift', theme, blue.soft),
  'point/point_bg': ground(750, 240, theme, blue.deep),
  'point/hongbao_bg': ground(340, 200, '#d4281c', red.deep),
  ...Object.fromEntries(
    Object.entries(themes).map(([name, colour]) => [
      `point/coupon_theme-${name}_bg1`,
      ground(340, 200, colour, '#000'),
    ]),
  ),
  'point/hongbao': reward('gift', red.main, '#ffdcd7'),
  // A free place in a group, and several of them.
  spelling_who: groupPlace('?'),
  spelling_who_omit: groupPlace('…'),
  default_headimg: drawHead(''),
  'pintuan/pintuan_playing': playing('选商品开团或参团', '邀请好友一起拼', '满员成团后发货'),
  'rebate/pinfan_playing': playing('支付开团或参团', '拼中发货 未中退款', '未拼中获得奖励'),
  'rebate/open_group': icon('group', theme),
  'rebate/deliver_goods': icon('truck', theme),
  'rebate/gift': icon('gift', theme),
  'rebate/spot': {
    width: 40,
    height: 96,
    body: `<g fill="#b9d0ee"><circle cx="6" cy="48" r="4"/><circle cx="20" cy="48" r="4"/><circle cx="34" cy="48" r="4"/></g>`,
  },
  'rebate/rebate_left': flourish('right'),
  'rebate/rebate_right': flourish('left'),
  'bargain/bargain_left': flourish('right'),
  'bargain/bargain_right': flourish('left'),
  'bargain/bargain_background': ground(750, 420, red.deep, red.deep),
  'bargain/bargain_background1': {
    width: 750,
    height: 40,
    body: '<rect width="750" height="40" fill="#fdeeea"/>',
  },
  'bargain/bargain_progress': {
    width: 24,
    height: 24,
    body: `<rect width="24" height="24" fill="${red.main}"/><path d="M0 24 12 0h8L8 24z" fill="#fff" opacity=".25"/>`,
  },
  'bargain/bargain_kanjia': icon('flash', red.main),
  'bargain/bargain_friend': icon('group', red.main),
  'bargain/bargain_good': icon('gift', red.main),
  'bargain/coin': coins,
  default_ad: drawAdvert('正品好药_资质齐全 安心采购'),
  'fenxiao/fx_adv': drawAdvert('推荐好药_同行下单 佣金到账'),
  cardBg: ground(690, 260, theme, blue.deep),
  'member/index/member_bg': ground(750, 380, theme, blue.deep),
  'index/mendian': ground(750, 260, blue.main, blue.deep),
}

/** The backgrounds of promotion blocks, by the name of their colour scheme. */
const schemes: Partial<Record<string, string>> = {
  red: '#ffd9d4',
  blue: '#d3e5fb',
  yellow: '#fdebc4',
  violet: '#e5dbfa',
}

/**
 * The names in the first group are used as glyph names without a further check, so a tab added
 * here needs a glyph of the same name. For nav/cart-on the groups are cart and -on; for nav/cart
 * the second is undefined.
 */
const tabIcon = /^nav\/(home|category|cart|member)(-on)?$/

/** One of the app's own pictures. An unknown name gets the icon that fits it best. */
export function drawAppPicture(path: string): Drawing {
  // A path that doesn't match gives null, and the empty array then leaves both names undefined.
  const [, tab, selected] = tabIcon.exec(path) ?? []
  if (tab) return icon(tab as GlyphName, selected ? theme : grey, selected && '#cfe0f6')
  // The full path goes first, since it is the more exact key. The last part alone helps pictures
  // that are listed without a folder: a/b/pay_success finds pay_success. An entry listed with a
  // folder is found only by its full path.
  const known = drawings[path] ?? drawings[path.split('/').at(-1) ?? '']
  if (known) return known
  // Takes the word after the folder, so bargain/red.png gives red. It must come after the table,
  // which has bargain pictures of its own.
  const scheme = schemes[/^bargain\/(\w+)\.?/.exec(path)?.[1] ?? '']
  if (scheme) {
    // The gradient runs from top to bottom and ends fully transparent, so that the block fades
    // into the page behind it.
    return {
      width: 702,
      height: 300,
      body: `<linearGradient id="fade" x2="0" y2="1"><stop stop-color="${scheme}"/><stop offset="1" stop-color="${scheme}" stop-opacity="0"/></linearGradient><rect width="702" height="300" fill="url(#fade)"/>`,
    }
  }
  // Comes after the table so that listed backgrounds keep their own size and colour, such as
  // cardBg with 690 by 260. Letter case is ignored, because names contain both bg and Bg.
  if (/bg|background/i.test(path)) return ground(750, 300, blue.main, blue.deep)
  return icon(glyphFor(path, 'picture'), theme)
}
