import { toCents } from '@/services/money'
import type { PointGoods } from './contract'
import { pointPrice } from './skuMode'

/** Without the zeros at its end. */
const short = (amount: string) => String(Number(amount) || 0)

/** What a card shows of a coupon or red packet. */
export interface RewardCard {
  value: string
  notes: string[]
}

export const couponCard = (coupon: PointGoods): RewardCard => ({
  value: coupon.coupon_type === 'discount' ? `${short(coupon.discount)}折` : `￥${short(coupon.money)}`,
  notes: [
    toCents(coupon.at_least) > 0 ? `满${short(coupon.at_least)}可用` : '无门槛优惠券',
    coupon.goods_type === 2 ? '指定券' : '全场券',
  ],
})

export const packetCard = ({ balance, name }: PointGoods): RewardCard => ({
  value: `￥${short(balance)}`,
  notes: [name],
})

/** What a tile shows of goods. */
export const pointTile = ({ id, name, image, point, price, pay_type, stock }: PointGoods) => ({
  id,
  name,
  picture: image,
  price: pointPrice({ point, exchange_price: price, pay_type }),
  note: `库存${stock}`,
})
