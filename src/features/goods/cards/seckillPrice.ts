import { toCents } from '@/services/money'
import type { GoodsSku } from '../contract'
import { getGoodsPromotion } from '../goodsPromotion'

type Priced = Pick<GoodsSku, 'price' | 'discount_price' | 'member_price'>

/** The lower one of the current price and the customer's own. */
export function lowestPrice({ price, discount_price, member_price }: Priced, base = discount_price || price) {
  return toCents(member_price) > 0 && toCents(member_price) < toCents(base) ? member_price : base
}

/** Whether that is the customer's own. */
export const paysOwnPrice = (goods: Priced) =>
  toCents(goods.member_price) > 0 && toCents(goods.member_price) === toCents(lowestPrice(goods))

/** The price in a flash-sale bar: of the sale itself, or else the lowest that the customer gets. */
export function seckillPrice(goods: GoodsSku, ifAllType = false) {
  const { price, seckill_price } = goods
  if (toCents(seckill_price) > 0 && getGoodsPromotion(goods)?.type === 'seckill') return seckill_price
  return lowestPrice(goods, ifAllType ? price : undefined)
}
