import type { GoodsSku } from '@/features/goods/contract'

/** Goods of a package for their card. The shop may have filled in the card's fields itself. */
export const goodsInfoAdapter = (goods: GoodsSku): GoodsSku => ({
  ...goods,
  goods_name: goods.goods_name || goods.sku_name,
  member_price: goods.member_price || goods.price,
  discount_price: goods.discount_price || goods.promotion_price,
})

/** What is in a package, on one line. */
export const returnBundlingDetail = (list: readonly Pick<GoodsSku, 'sku_name' | 'num' | 'unit'>[]) =>
  list.map(({ sku_name, num, unit }) => `${sku_name}x${num}${unit || '件'}`.replace(/\s/g, '')).join('+') ||
  '暂无套餐详情'

/** Whether one of the goods doesn't suffice for a single package. */
export const isShort = (list: readonly Pick<GoodsSku, 'stock' | 'num'>[]) =>
  list.some(({ stock, num }) => stock < Math.max(num, 1))
