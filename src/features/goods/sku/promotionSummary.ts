import { formatCents, toCents } from '@/services/money'
import { appPicture } from '@/services/pictures'
import { priceRight } from '../salesControl'
import { modeRules, type SkuGoods, type SkuMode, type SkuRecord } from './modes'

interface Summary {
  price: string
  lines: string[]
  /** Replaces the picture of the goods. */
  image?: string
}

/** The price in points, and perhaps money. */
export function pointPrice({
  point = 0,
  exchange_price = '',
  pay_type = 0,
}: Pick<SkuRecord, 'point' | 'exchange_price' | 'pay_type'>) {
  const money = pay_type > 0 && toCents(exchange_price) > 0 ? `+￥${exchange_price}` : ''
  return `${point}积分${money}`
}

/** The picture of a coupon or red packet; absent for goods, which have their own. */
export function rewardPicture({ type, image }: Pick<SkuRecord, 'type' | 'image'>) {
  if (Number(type) <= 1) return undefined
  return image || appPicture(Number(type) === 2 ? 'point/coupon.png' : 'point/hongbao.png')
}

/** What can be had for points: goods, coupons or red packets. */
function pointSummary(goods: SkuGoods): Summary {
  const { name = '', point, stock, unit } = goods
  const left = `${stock < 0 ? '无限' : stock}${unit}`
  const image = rewardPicture(goods)
  if (image) return { price: name, lines: [`积分：${point}`, `库存：${left}`], image }
  const attributes = goods.goods_attr_format.map(
    ({ attr_name, attr_value_name }) => `${attr_name}:${attr_value_name || '暂无信息'}`,
  )
  return { price: pointPrice(goods), lines: [`库存${left}`, ...attributes] }
}

/** The deposit, and what is to be paid later. */
function presaleSummary(goods: SkuGoods): Summary {
  const { member_price, price, presale_price, presale_deposit = '', presale_stock = 0, unit } = goods
  const full = toCents(member_price) > 0 ? member_price : price
  const balance = toCents(full) - toCents(presale_price)
  const later = balance > 0 ? [`尾款￥${formatCents(balance)}`] : []
  return { price: `定金￥${presale_deposit}`, lines: [...later, `库存${presale_stock}${unit}`] }
}

/** What the selector shows of goods in a promotion. Apart from flash sales, everybody sees the price. */
export function promotionSummary(goods: SkuGoods, mode: SkuMode, quantity: number): Summary {
  if (mode === 'point') return pointSummary(goods)
  if (mode === 'presale') return presaleSummary(goods)
  const { price, show_price, discount_price, promotion_type, is_discount = 0, goods_limit, stock } = goods
  const stockLine = `库存：${stock}`
  const right = priceRight(goods, 'detail')
  if (goods.seckill_id && !right.allowed) return { price: `￥${right.refusal}`, lines: [stockLine] }

  const isReduced = promotion_type === '1' || is_discount > 0
  const ordinaryPrice = isReduced ? discount_price : price
  const rest = quantity - goods_limit
  const restLine = goods_limit > 0 && rest > 0 ? [`原价数量${rest}x${price}`] : []
  return {
    price: `￥${modeRules(mode).idField ? show_price : ordinaryPrice}`,
    lines: [...restLine, stockLine],
  }
}
