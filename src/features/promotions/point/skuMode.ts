import type { PromotionReload, SkuMode, SkuOffer } from '@/features/goods/sku/modes'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { toCents } from '@/services/money'
import { appPicture } from '@/services/pictures'
import { request } from '@/services/request'
import { pointInfo, type PointItem } from './contract'

/** The price in points, and perhaps money. */
export function pointPrice({
  point,
  exchange_price,
  pay_type,
}: Pick<PointItem, 'point' | 'exchange_price' | 'pay_type'>) {
  const money = pay_type > 0 && toCents(exchange_price) > 0 ? `+￥${exchange_price}` : ''
  return `${point}积分${money}`
}

/** Why the customer has no right to the item; empty otherwise. */
export const exchangeRefusal = ({ sale_control }: Pick<PointItem, 'sale_control'>) =>
  sale_control && !sale_control.view_price ? sale_control.not_buy_msg || '暂无权限' : ''

/** The picture of a coupon or red packet; absent for goods, which have their own. */
export function rewardPicture({ type, image }: Pick<PointItem, 'type' | 'image'>) {
  if (Number(type) <= 1) return undefined
  return image || appPicture(Number(type) === 2 ? 'point/coupon.png' : 'point/hongbao.png')
}

/** How many are left. A stock below 0 is unlimited. */
export const stockText = ({ stock, unit }: Pick<PointItem, 'stock' | 'unit'>) =>
  stock < 0 ? '无限' : `${stock}${unit}`

/** What can be had for points: goods, coupons or red packets. */
function offer(goods: PointItem): SkuOffer {
  const { name, point } = goods
  const left = stockText(goods)
  const image = rewardPicture(goods)
  if (image) return { price: name, lines: [`积分：${point}`, `库存：${left}`], image }
  const attributes = goods.goods_attr_format.map(
    ({ attr_name, attr_value_name }) => `${attr_name}:${attr_value_name || '暂无信息'}`,
  )
  return { price: pointPrice(goods), lines: [`库存${left}`, ...attributes] }
}

/** `payable` returns how many pieces the customer's points pay for, if that is known. */
export const exchangeMode = (payable: () => number | undefined): SkuMode<PointItem> => ({
  quantity: '兑换数量',
  offer,
  bounds: (goods) => ({
    payable: payable(),
    maxBuy: goods.max_buy,
    minBuy: goods.min_buy,
    ...(goods.stock < 0 && { goods: { ...goods, stock: 99999 } }),
  }),
  order: ({ exchange_id }, choice) => orderSeeds.exchangeOrderCreateData.set({ id: exchange_id, ...choice }),
  checkout: '/promotionpages/point/payment/payment',
})

export const pointSkuRules: PromotionReload<PointItem> = {
  reload: ({ exchange_id }, sku_id) => request(pointInfo, { exchange_id, sku_id }),
  price: ({ price }) => price,
  // The exchange has no end: `end_time` is that of the coupon.
  timeLeft: () => Infinity,
  refusal: exchangeRefusal,
  fallback: '/promotionpages/point/list/list',
}
