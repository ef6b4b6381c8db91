/*
 * Holds the line icons and decides which icon and which colour suit a name. A name is tested
 * against rows of words, and the first row that fits gives both an icon and a tone, so the two
 * agree although they are looked up separately. The icon's name then goes to the function that
 * wraps its paths in a group with stroke and fill. The result is a bare group on the grid of 24,
 * which the caller has to shift and scale into its own drawing.
 */
import { tones, type Tone, type ToneName } from './svg.ts'

/** Line icons on a grid of 24, in one weight. */
const glyphs = {
  home: '<path d="M4 10.8 12 4l8 6.8V19a1 1 0 0 1-1 1h-4.5v-5.5h-5V20H5a1 1 0 0 1-1-1z"/>',
  category:
    '<rect x="4" y="4" width="6.6" height="6.6" rx="1.6"/><rect x="13.4" y="4" width="6.6" height="6.6" rx="3.3"/><rect x="4" y="13.4" width="6.6" height="6.6" rx="1.6"/><rect x="13.4" y="13.4" width="6.6" height="6.6" rx="1.6"/>',
  cart: '<path d="M3 4.5h2.4l2.2 10.7h10l2-7.7H6.2"/><circle cx="9" cy="19" r="1.3"/><circle cx="16.4" cy="19" r="1.3"/>',
  member: '<circle cx="12" cy="8.2" r="4"/><path d="M4.5 20a7.5 7.5 0 0 1 15 0z"/>',
  capsule:
    '<g transform="rotate(-45 12 12)"><rect x="3" y="8" width="18" height="8" rx="4"/><path d="M12 8v8"/></g>',
  leaf: '<path d="M5.5 18.5C3.5 9.5 10 4.5 20 4c.5 10-4.5 16-13 14.5M4 20.5 14 10.5"/>',
  mortar: '<path d="M4 11h16a8 8 0 0 1-5 7.4V20H9v-1.6A8 8 0 0 1 4 11zM12.5 11l5-7.5"/>',
  pulse: '<path d="M3 12.5h4L9.5 6l4.5 12.5 2.5-6H21"/>',
  thermometer: '<path d="M10 5.5a2 2 0 0 1 4 0v8.4a4 4 0 1 1-4 0zM12 9.5v7"/>',
  heart: '<path d="M12 20S4 15 4 9.3A4.2 4.2 0 0 1 12 7.2a4.2 4.2 0 0 1 8 2.1C20 15 12 20 12 20z"/>',
  shield: '<path d="M12 3.5 19.5 6v5.5c0 4.7-3.5 7.8-7.5 9-4-1.2-7.5-4.3-7.5-9V6zM12 8.5v7M8.5 12h7"/>',
  flash: '<path d="M13.5 3 5.5 13.5h5.5L10.5 21l8-10.5H13z"/>',
  coupon: '<path d="M3.5 6.5h17v3.6a2 2 0 0 0 0 3.8v3.6h-17v-3.6a2 2 0 0 0 0-3.8zM14.5 9.5v1M14.5 13.5v1"/>',
  group:
    '<circle cx="9" cy="8.5" r="3.3"/><path d="M3 19.5a6 6 0 0 1 12 0zM15.5 5.6a3.3 3.3 0 0 1 0 5.9M17.5 14.3a6 6 0 0 1 3.5 5.2"/>',
  gift: '<path d="M4 9h16v3.5H4zM5.5 12.5V20h13v-7.5M12 9v11M12 9C8 9 7 4.5 9.3 4.5 11.5 4.5 12 9 12 9zM12 9c4 0 5-4.5 2.7-4.5C12.5 4.5 12 9 12 9z"/>',
  star: '<path d="m12 4 2.5 5.2 5.7.8-4.1 4 1 5.7-5.1-2.7-5.1 2.7 1-5.7-4.1-4 5.7-.8z"/>',
  box: '<path d="m12 3.5 8 4.3v8.4l-8 4.3-8-4.3V7.8zM4 7.8l8 4.3 8-4.3M12 12.1v8.4"/>',
  truck:
    '<path d="M3 6h10.5v10.5H3zM13.5 9.5h4L21 13v3.5h-7.5z"/><circle cx="7.5" cy="17.5" r="1.8"/><circle cx="17" cy="17.5" r="1.8"/>',
  baby: '<path d="M9.5 3.5h5V7h-5zM8 7h8v12a1.5 1.5 0 0 1-1.5 1.5h-5A1.5 1.5 0 0 1 8 19zM12.5 11H16M12.5 14.5H16"/>',
  drop: '<path d="M12 3.5s6 6.6 6 11a6 6 0 0 1-12 0c0-4.4 6-11 6-11zM9.5 15a2.5 2.5 0 0 0 2.5 2.5"/>',
  bottle:
    '<path d="M9.5 3.5h5v3.5h-5zM9.5 7 7 10.5v9a1 1 0 0 0 1 1h8a1 1 0 0 0 1-1v-9L14.5 7M7 13h10M7 17h10"/>',
  calendar: '<path d="M4.5 6h15v13.5h-15zM4.5 10h15M8.5 4v4M15.5 4v4M9 14.5l2 2 4-4"/>',
  coin: '<circle cx="12" cy="12" r="8.2"/><path d="m9 8 3 4 3-4M12 12v4.8M9.3 12h5.4M9.3 14.4h5.4"/>',
  percent: '<path d="m7 17 10-10"/><circle cx="8" cy="8" r="2.3"/><circle cx="16" cy="16" r="2.3"/>',
  clipboard: '<path d="M9 5H5.5v15.5h13V5H15M9 3.5h6v3.5H9zM9 11.5h6M9 15.5h4"/>',
  search: '<circle cx="10.8" cy="10.8" r="6.3"/><path d="m15.5 15.5 4.7 4.7"/>',
  headset:
    '<path d="M4.5 13.5V12a7.5 7.5 0 0 1 15 0v1.5M4.5 13h3v5h-3zM16.5 13h3v5h-3zM19.5 18c0 2-3 2.5-5.5 2.5"/>',
  store:
    '<path d="M5 11v9h14v-9M4.5 4h15L21 9a2.3 2.3 0 0 1-4.5 0 2.3 2.3 0 0 1-4.5 0 2.3 2.3 0 0 1-4.5 0A2.3 2.3 0 0 1 3 9zM10 20v-5h4v5"/>',
  camera: '<path d="M4 7.5h3.5L9 5h6l1.5 2.5H20V19H4z"/><circle cx="12" cy="13" r="3.3"/>',
  edit: '<path d="m14.5 5 4.5 4.5L9 19.5l-5 .5.5-5zM12.5 7l4.5 4.5"/>',
  phone:
    '<path d="M5 4.5h3.8l1.7 4.3-2.1 1.6a11 11 0 0 0 5.2 5.2l1.6-2.1 4.3 1.7V19a1.5 1.5 0 0 1-1.6 1.5A15 15 0 0 1 3.5 6.1 1.5 1.5 0 0 1 5 4.5z"/>',
  crown: '<path d="m4 8 4.3 3.5L12 5l3.7 6.5L20 8l-1.5 10.5h-13z"/>',
  fire: '<path d="M12.5 3.5c.5 3.5 5.5 5.5 5.5 11a6 6 0 0 1-12 0c0-2.5 1.5-4 2-5.5 1 .5 1.5 1.5 1.7 2.5 2-2 2.8-5 2.8-8z"/>',
  eye: '<path d="M3 12s3.5-6 9-6 9 6 9 6-3.5 6-9 6-9-6-9-6z"/><circle cx="12" cy="12" r="2.6"/>',
  bone: '<path d="M8 10.5a2.5 2.5 0 1 1 2.5-2.5l5.5 5.5a2.5 2.5 0 1 1-2.5 2.5z"/>',
  bell: '<path d="M6 16.5V11a6 6 0 0 1 12 0v5.5l1.5 1.5h-15zM10 20.5h4"/>',
  pin: '<path d="M12 21s6.5-6 6.5-11a6.5 6.5 0 0 0-13 0c0 5 6.5 11 6.5 11z"/><circle cx="12" cy="10" r="2.4"/>',
  clock: '<circle cx="12" cy="12" r="8.2"/><path d="M12 7.5V12l3 2"/>',
  help: '<circle cx="12" cy="12" r="8.2"/><path d="M9.6 9.6a2.5 2.5 0 1 1 3.4 2.6c-.7.3-1 .7-1 1.5M12 16.4v.1"/>',
  info: '<circle cx="12" cy="12" r="8.2"/><path d="M12 11v5M12 7.8v.1"/>',
  chart: '<path d="M4 4v16h16M8.5 16v-4M13 16V8M17.5 16v-6"/>',
  done: '<circle cx="12" cy="12" r="8.2"/><path d="m8.5 12.2 2.5 2.5 4.7-5"/>',
  refund: '<path d="M8 5 4 9l4 4M4 9h10.5a5 5 0 0 1 0 10H7"/>',
  qrcode:
    '<path d="M4.5 4.5h5.5V10H4.5zM14 4.5h5.5V10H14zM4.5 14H10v5.5H4.5zM14 14h2v2h-2zM19.5 14v2.5M14 19.5h2.5M19.5 19.5v.1"/>',
  more: '<circle cx="6" cy="12" r="1.4"/><circle cx="12" cy="12" r="1.4"/><circle cx="18" cy="12" r="1.4"/>',
  picture: '<path d="M4 5h16v14H4zM4 16l4.5-4.5 3.5 3.5 3-2.5 5 4"/><circle cx="15.5" cy="9" r="1.3"/>',
} as const

/**
 * Taken from the table's keys, so a new icon can be used at once, and a row below that names an
 * icon not in the table fails the type check instead of putting undefined into the markup.
 */
export type GlyphName = keyof typeof glyphs

interface GlyphStyle {
  /**
   * Required, because with the default fill of none an icon without a stroke would be invisible.
   */
  stroke: string
  /**
   * In units of the grid, so it grows with the scale that the caller applies: the default 1.7
   * becomes about 4 at a scale of 2.33. A very large icon needs a thinner weight; 1.1 at a scale
   * of 8.5 still makes a line of about 9.4 units.
   */
  weight?: number
  fill?: string
}

/**
 * Colours and weight go into the attributes unchanged, without the escaping that texts get, so
 * they have to be values from the code and not parts of a name.
 */
export const glyph = (name: GlyphName, { stroke, weight = 1.7, fill = 'none' }: GlyphStyle) =>
  `<g fill="${fill}" stroke="${stroke}" stroke-width="${weight}" stroke-linecap="round" stroke-linejoin="round">${glyphs[name]}</g>`

/** Icon and colour for a name: the first row whose words occur in it. */
const meanings: [words: RegExp, glyph: GlyphName, tone: ToneName][] = [
  [/地址/, 'pin', 'teal'],
  [/足迹|历史/, 'clock', 'violet'],
  [/关注/, 'heart', 'pink'],
  [/帮助/, 'help', 'green'],
  [/关于/, 'info', 'blue'],
  [/业务/, 'chart', 'blue'],
  [/qrcode|核销/, 'qrcode', 'blue'],
  [/order_2/, 'box', 'blue'],
  [/order_4/, 'done', 'green'],
  [/order_5/, 'refund', 'orange'],
  [/饮片|药材|参茸/, 'mortar', 'gold'],
  [/中成药|中药|养生|滋补|草本/, 'leaf', 'green'],
  [/婴|儿童|母/, 'baby', 'pink'],
  [/血压|器械|监测|心脑|心血管/, 'pulse', 'red'],
  [/保健|营养|维生素|关爱/, 'heart', 'pink'],
  [/感冒|发热|退烧|体温|咳/, 'thermometer', 'orange'],
  [/防护|口罩|消毒|抗菌|控销/, 'shield', 'teal'],
  [/秒杀|限时|抢购|seckill/, 'flash', 'red'],
  [/券|coupon/, 'coupon', 'orange'],
  [/拼团|团购|pintuan|groupbuy/, 'group', 'violet'],
  [/赠|礼|奖|红包|盲盒|转盘|金蛋|刮刮|gift|reward/, 'gift', 'red'],
  [/新品|上新|精选|推荐|收藏/, 'star', 'gold'],
  [/批发|整件|套餐|组合|普药/, 'box', 'blue'],
  [/物流|配送|发货|order_3/, 'truck', 'teal'],
  [/眼/, 'eye', 'blue'],
  [/外用|皮肤|滴|膏/, 'drop', 'teal'],
  [/口服液|糖浆|洗液|酒/, 'bottle', 'violet'],
  [/签到|日历|预约/, 'calendar', 'green'],
  [/返利|积分|余额|充值|money|order_1/, 'coin', 'gold'],
  [/折|特价|满减|优惠|discount/, 'percent', 'red'],
  [/订单|资质|证|发票|order/, 'clipboard', 'blue'],
  [/客服|咨询/, 'headset', 'green'],
  [/门店|药店|诊所|mendian|store/, 'store', 'teal'],
  [/camera/i, 'camera', 'blue'],
  [/edit/i, 'edit', 'blue'],
  [/phone|电话/i, 'phone', 'green'],
  [/会员|vip/i, 'crown', 'gold'],
  [/热|爆|hot/, 'fire', 'red'],
  [/骨|关节/, 'bone', 'violet'],
  [/公告|资讯|消息|通知/, 'bell', 'orange'],
  [/搜/, 'search', 'blue'],
  [/全部|更多|分类/, 'category', 'violet'],
  [/客户|我的|member|team/, 'member', 'blue'],
  [/西药|药|胶囊|片|处方|胃/, 'capsule', 'blue'],
]

/**
 * Order decides where several rows fit. 关节止痛膏 contains a word of the bone row, but the row with 膏
 * stands before it, so it gets the drop in teal. In the same way order_3 must be met before the
 * plain order, which would make it a clipboard. Case counts except in the rows with the i flag. No
 * expression may have the g flag, since test would then remember its position and could give
 * different answers for the same name.
 */
const meaningOf = (name: string) => meanings.find(([words]) => words.test(name))

/**
 * The fallback applies only if no row fits at all. A tube asks for a drop this way, yet a tube
 * named 维生素E乳膏 still gets the heart from the row with 维生素.
 */
export const glyphFor = (name: string, otherwise: GlyphName = 'capsule'): GlyphName =>
  meaningOf(name)?.[1] ?? otherwise

/**
 * Blue for a name that fits no row, which goes with the default capsule. Packages do not use this
 * tone: theirs is computed from the characters of the name and takes no notice of the words.
 */
export const toneFor = (name: string): Tone => tones[meaningOf(name)?.[2] ?? 'blue']
