import type { GoodsSku } from './contract'
import { getGoodsPromotion } from './goodsPromotion'

interface Priced {
  price?: string
  /** The price for everybody after a reduction, if there is one. */
  discount_price?: string
  /** The customer's own price; 0 if there is none. */
  member_price: string
}

/** What a unit costs the customer: the customer's own price if it is lower than everybody's. */
export function priceInForce({ price = '', discount_price, member_price }: Priced) {
  const usual = discount_price || price
  return Number(member_price) > 0 && Number(member_price) < Number(usual) ? member_price : usual
}

/** Whether the price in force is the customer's own. It may be the same as everybody's. */
export const paysOwnPrice = (goods: Priced) =>
  Number(goods.member_price) > 0 && Number(goods.member_price) === Number(priceInForce(goods))

/** What one unit costs the customer in the cart. The customer's own price wins there, even if a discount would be cheaper. */
export function singlePrice({ promotion_type, price, discount_price, member_price }: GoodsSku) {
  const own = Number(member_price)
  if (promotion_type === '1') return own > 0 && own < Number(price) ? member_price : discount_price
  return own > 0 ? member_price : price
}

/** The price in the bar of a flash sale: the sale's own, if it has one. Otherwise, the national agent sees no discount. */
export function seckillPrice(goods: GoodsSku, ifAllType = false) {
  const { price, seckill_price, member_price } = goods
  if (Number(seckill_price) > 0 && getGoodsPromotion(goods)?.type === 'seckill') return seckill_price
  return priceInForce(ifAllType ? { price, member_price } : goods)
}

/**
 * The price in `<goods-price>`, and the one that it replaces. The block shows what the shop has reduced for everybody, so
 * it leaves out the customer's own price.
 */
export const reducedPrice = ({ price, discount_price }: Pick<GoodsSku, 'price' | 'discount_price'>) =>
  discount_price && Number(discount_price) !== Number(price)
    ? { main: discount_price, struck: price }
    : { main: price, struck: '' }
