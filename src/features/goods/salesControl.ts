import { formatMoney, toCents } from '@/services/money'
import { isLoggedIn } from '@/services/session'
import type { SaleControlRight } from './contract'

type GivenRight = Partial<SaleControlRight> | null | undefined

/** The part of a goods record that decides who sees its price. */
export interface ControlledGoods {
  sale_control?: GivenRight
}

/**
 * What the shop must have allowed before a price is shown. `text` and `remembered` need its permission, while the other
 * places also show the price when the shop has sent no right at all.
 */
const rules = {
  text: { allows: (right: GivenRight) => Boolean(right?.view_price), refusal: '暂无权限-' },
  /** The prices around the main one on the goods' own screen and in its selector. */
  detail: { allows: (right: GivenRight) => !right || Boolean(right.view_price), refusal: '暂无权限-' },
  /** `<goods-price>` */
  price: {
    allows: (right: GivenRight) => !right || Boolean(right.view_price && right.is_member_by),
    refusal: '暂无权限',
  },
  /** Goods cards and the add-to-cart popup. */
  card: { allows: (right: GivenRight) => !right || Boolean(right.is_member_by), refusal: '暂无权限-' },
  /** Goods that a member follows or has looked at. */
  remembered: { allows: (right: GivenRight) => Boolean(right?.view_price), refusal: '无权查看' },
}

/** Whether this user may see the price; if not, `refusal` says why. */
export function priceRight({ sale_control }: ControlledGoods, rule: keyof typeof rules) {
  if (!isLoggedIn()) return { allowed: false, refusal: '登录可见' }
  const { allows, refusal } = rules[rule]
  if (allows(sale_control)) return { allowed: true, refusal: '' }
  return { allowed: false, refusal: sale_control?.not_buy_msg || refusal }
}

const isPlain = (value: unknown) => typeof value === 'string' || typeof value === 'number'

/**
 * The price as this user may see it, or the reason why it is hidden: "￥12.50", "￥登录可见". `price` is an amount, or the
 * name of the field that holds it.
 */
export function priceAuth(goods: ControlledGoods, price: string | number = 'price') {
  const { allowed, refusal } = priceRight(goods, 'text')
  if (!allowed) return `￥${refusal}`
  const fields: Record<string, unknown> = { ...goods }
  const found = Number.isNaN(toCents(price)) ? fields[price] : price
  return `￥${formatMoney(isPlain(found) ? found : '')}`
}

/** Like `priceAuth`, but empty if the shop has sent no amount. */
export function knownPrice(goods: ControlledGoods, price: string) {
  const text = priceAuth(goods, price)
  return text === '￥NaN' ? '' : text
}

/** The text and state of a button that buys. It stays enabled for goods outside the customer's business scope. */
export function buyBtnAuth(goods: ControlledGoods, text = '立即购买') {
  const { allowed, refusal } = priceRight(goods, 'text')
  const open = allowed || refusal === '无经营权限'
  return { text: open ? text : refusal, disabled: !open }
}
