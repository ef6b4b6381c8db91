import type { GoodsSku } from '@/features/goods/contract'
import type { bundlingDetail } from './contract'

/** Fills in the fields that the card of a package's goods shows, unless the shop has sent them. */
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

/** Whether not even a single package can be supplied. */
export const isShort = ({ bundling_goods }: NonNullable<(typeof bundlingDetail)['data']>) =>
  bundling_goods.some((goods) => goods.stock < Math.max(goods.num, 1))
