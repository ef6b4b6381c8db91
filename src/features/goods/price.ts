import type { GoodsSku } from './contract'
import { getGoodsPromotion } from './goodsPromotion'

interface Priced {
  price?: string
  /** Where the shop has reduced the price. */
  discount_price?: string
  /** The customer's own; 0 when he has none. */
  member_price: string
}

/** What a unit costs the customer: his own price if it is lower than everybody's. */
export function priceInForce({ price = '', discount_price, member_price }: Priced) {
  const usual = discount_price || price
  return Number(member_price) > 0 && Number(member_price) < Number(usual) ? member_price : usual
}

/** Whether that is the customer's own price, also where everybody pays as little. */
export const paysOwnPrice = (goods: Priced) =>
  Number(goods.member_price) > 0 && Number(goods.member_price) === Number(priceInForce(goods))

/**
 * What a unit of a single goods item costs him in the cart. His own price counts there even before a discount that is lower.
 */
export function singlePrice({ promotion_type, price, discount_price, member_price }: GoodsSku) {
  const own = Number(member_price)
  if (promotion_type === '1') return own > 0 && own < Number(price) ? member_price : discount_price
  return own > 0 ? member_price : price
}

/** In the bar of a flash sale, its own price counts first. The national agent sees the goods without their reductions. */
export function seckillPrice(goods: GoodsSku, ifAllType = false) {
  const { price, seckill_price, member_price } = goods
  if (Number(seckill_price) > 0 && getGoodsPromotion(goods)?.type === 'seckill') return seckill_price
  return priceInForce(ifAllType ? { price, member_price } : goods)
}

/**
 * In `<goods-price>`, with the price that it replaces. The block tells what the shop has reduced for everybody, so the
 * customer's own price doesn't count.
 */
export const reducedPrice = ({ price, discount_price }: Pick<GoodsSku, 'price' | 'discount_price'>) =>
  discount_price && Number(discount_price) !== Number(price)
    ? { main: discount_price, struck: price }
    : { main: price, struck: '' }
