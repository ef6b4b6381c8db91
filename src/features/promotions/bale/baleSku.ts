import type { SkuGoods, SkuMode } from '@/features/goods/sku/modes'

/** Goods for the selector of a bale, without their own promotions and limits, which don't apply there. */
export const baleSku = (sku: SkuGoods): SkuGoods => ({
  ...sku,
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
  min_buy: 0,
  goods_min: undefined,
  goods_limit: 0,
})

/** Chooses goods for a bale, whose screen then puts them in. `sku_ids` has the sizes that take part, joined by ",". */
export const baleMode = (sku_ids: string): SkuMode => ({
  refusal: (_, sku_id) => (sku_ids.split(',').includes(String(sku_id)) ? '' : '该规格未参与打包一口价活动'),
})
