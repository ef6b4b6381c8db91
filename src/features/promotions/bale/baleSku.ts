import type { SkuGoods, SkuMode } from '@/features/goods/sku/modes'

/** Goods for the selector of a bale, where neither their own promotions nor their limits count. */
export const baleSku = (sku: SkuGoods, bale_id: number, sku_ids: string): SkuGoods => ({
  ...sku,
  bale_id,
  activity_sku_ids: sku_ids.split(','),
  discount_price: '',
  coupon_price: '',
  promotion_type: '0',
  promotion_label: '',
  promotion_info: undefined,
  wholesale_goods_id: undefined,
  is_getfree: false,
  get_free_goods: undefined,
  bundle_goods: undefined,
  is_limit: 0,
  goods_min: undefined,
  goods_limit: 0,
})

/** Puts goods into the bale, which the screen of the bale does. */
export const intoBale: SkuMode = {
  button: '确定',
  refusal: ({ activity_sku_ids }, sku_id) =>
    activity_sku_ids?.includes(String(sku_id)) ? '' : '该规格未参与打包一口价活动',
}
