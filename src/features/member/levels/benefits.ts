/*
 * Turns the figures of a member level into the lines that tell customers what it brings.
 * `benefitsOf` picks the wording for a growth level or a customer card, and `linesFor` runs its
 * rows over the level, dropping those without a text. What remains is grouped under a heading for
 * lasting services and one for single gifts, and a group without lines is left out.
 */
import type { IconName } from '@/ui/pictures/line-icon.vue'
import type { MemberLevel } from './contract'

export interface Benefit {
  icon: IconName
  name: string
  text: string
}

/**
 * `text` returns false when the level doesn't bring this benefit, which drops the row.
 */
type Row = [icon: IconName, name: string, text: (level: MemberLevel) => string | false]

/** The words for what a level always brings (`services`), and what it brings once (`gifts`). */
interface Wording {
  services: Row[]
  gifts: Row[]
  giftHeading: string
  /** Shows gifts only if there are services, too. */
  needsServices?: boolean
}

/** Money and rates without the zeros at their end. */
const plain = (amount: string | number) => String(Number(amount))

/**
 * Empty parts don't count, so ",3,8," gives 2.
 */
const countOf = (ids: string) => ids.split(',').filter(Boolean).length

const points: Row = ['star', '积分礼包', ({ send_point }) => send_point > 0 && `赠送${send_point}积分`]
const coupons: Row = [
  'ticket',
  '优惠券礼包',
  ({ send_coupon }) => send_coupon !== '' && `赠送${countOf(send_coupon)}张优惠券`,
]

/**
 * Both kinds read the same fields but differ in format and limits. With `consume_discount` 95,
 * growth says 9.50 and a card 9.5. At 100, the full price, growth still shows 10.00 while a card
 * shows no line. `satisfies` checks the shape yet keeps the two keys, from which `LevelKind` is
 * made.
 */
const wordings = {
  growth: {
    services: [
      ['truck', '包邮服务', ({ is_free_shipping }) => is_free_shipping > 0 && '提供商品包邮服务'],
      [
        'discount',
        '享受消费折扣服务',
        ({ consume_discount }) =>
          consume_discount > 0 && `提供${(consume_discount / 10).toFixed(2)}折消费折扣`,
      ],
      [
        'star',
        '享受积分回馈服务',
        ({ point_feedback }) => Number(point_feedback) > 0 && `提供${point_feedback}倍积分回馈倍率`,
      ],
    ],
    gifts: [
      points,
      ['packet', '红包礼包', ({ send_balance }) => Number(send_balance) > 0 && `赠送${send_balance}元红包`],
      coupons,
    ],
    giftHeading: '客户礼包',
  },
  card: {
    services: [
      ['truck', '全场包邮', ({ is_free_shipping }) => is_free_shipping > 0 && '享受商品包邮服务'],
      [
        'discount',
        '消费折扣',
        ({ consume_discount }) =>
          consume_discount > 0 &&
          consume_discount < 100 &&
          `部分商品下单可享${plain(consume_discount / 10)}折优惠`,
      ],
      [
        'star',
        '积分回馈',
        ({ point_feedback }) => Number(point_feedback) > 0 && `下单享${plain(point_feedback)}倍积分回馈`,
      ],
    ],
    gifts: [
      points,
      [
        'packet',
        '红包礼包',
        ({ send_balance }) => Number(send_balance) > 0 && `赠送${plain(send_balance)}红包`,
      ],
      coupons,
    ],
    giftHeading: '开卡礼包',
    needsServices: true,
  },
} satisfies Record<string, Wording>

export type LevelKind = keyof typeof wordings

const linesFor = (rows: Row[], level: MemberLevel): Benefit[] =>
  rows.flatMap(([icon, name, textOf]) => {
    // Called once, so the check and the line use the same text; an empty text drops the row just
    // as false does.
    const text = textOf(level)
    return text ? [{ icon, name, text }] : []
  })

/** What a growth level or a customer card brings, under its headings. */
export function benefitsOf(level: MemberLevel, kind: LevelKind) {
  const { services, gifts, giftHeading, needsServices }: Wording = wordings[kind]
  const always = linesFor(services, level)
  // A card without any service line shows no gifts either, even if it has some, so the result can
  // be an empty list.
  const once = needsServices && !always.length ? [] : linesFor(gifts, level)
  return [
    { heading: '客户权益', lines: always },
    { heading: giftHeading, lines: once },
  ].filter(({ lines }) => lines.length)
}
