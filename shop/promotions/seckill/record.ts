/** A goods item as the flash sales send it. Only `seckill_price` has the price of the sale there. */
export const inFlashSale = <Goods extends { price?: unknown }>(goods: Goods) => ({
  ...goods,
  discount_price: goods.price,
})
