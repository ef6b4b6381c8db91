import type { GoodsSku } from '@/features/goods/contract'
import { knownPrice, priceRight } from '@/features/goods/salesControl'

/** A price on a card with its name; or why the user doesn't see one. */
export interface PriceLine {
  name?: string
  price: string
}

/** Puts the picture and the stock into the fields of ordinary goods, which the cards and the popup of their cart button read. */
const asOrdinary = <Goods extends GoodsSku>(goods: Goods): Goods => ({
  ...goods,
  sku_image: goods.sku_image || goods.goods_image,
  stock: goods.stock || Number(goods.goods_stock) || 0,
})

/** Goods in a flash sale, always at the sale's price, whatever the shop's label says. */
export const seckillOffer = (goods: GoodsSku): GoodsSku => ({
  ...asOrdinary(goods),
  promotion_label: 'seckill',
  discount_price: goods.seckill_price,
})

/** Goods whose price falls with the quantity, always at these prices. */
export const wholesaleOffer = <Goods extends GoodsSku>(goods: Goods): Goods => ({
  ...asOrdinary(goods),
  promotion_label: 'wholesale',
})

export function seckillPrices(goods: GoodsSku): PriceLine[] {
  const price = knownPrice(goods, 'seckill_price')
  const before = knownPrice(goods, 'price')
  return /\d/.test(price)
    ? [
        { name: '秒杀价', price },
        { name: '原价', price: before },
      ]
    : [{ price: before }]
}

/** The lowest of the prices that fall with the quantity. */
export function ladderPrice(goods: GoodsSku) {
  const price = knownPrice(goods, 'min_price')
  const isRange = Number(goods.min_price) !== Number(goods.max_price)
  return price && isRange && priceRight(goods, 'text').allowed ? `${price}起` : price
}

export const wholesalePrices = (goods: GoodsSku): PriceLine[] => [
  { name: '阶梯价', price: ladderPrice(goods) },
  { name: '建议零售价', price: knownPrice(goods, 'market_price') },
]
