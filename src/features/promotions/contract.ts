import type { BoxSettings } from '@/features/layouts/settings'

/** Goods of a promotion; each promotion fills in its own fields. */
export const noPromotionGoods = {
  goods_name: '',
  /** Paths, separated by commas. */
  goods_image: '',
  price: '',
  member_price: '',
  sale_control: { view_price: false as boolean, not_buy_msg: '' },

  pintuan_id: 0,
  pintuan_price: '',
  /** People in a group, and items sold in groups. */
  pintuan_num: 0,
  order_num: 0,
  /** What a group rebate gives back: 1 or 2 money, 3 coupons, 4 points. */
  reward_type: 0,
  reward_type_num: '',

  groupbuy_id: 0,
  groupbuy_price: '',
  sell_num: 0,

  bargain_id: 0,
  floor_price: '',
  sale_num: 0,

  presale_id: 0,
}

export type PromotionGoods = typeof noPromotionGoods

/** The settings of a layout's promotion blocks. */
export interface PromotionSettings extends BoxSettings {
  /** "diy" for the goods in `goodsId`, else the first `goodsCount` of the promotion. */
  sources: string
  goodsCount: number
  style: number
  /** 1: a row that scrolls sideways, 2: pages of three. */
  changeType: number
  /** The header's background in style 1. */
  bgSelect: string
  /** The header's pictures and titles, by style. */
  list: { style: number; imageUrl: string; title: string }[]
}

interface PromotionPage {
  fields: { page: number; page_size: number; goods_id_arr?: string; id_arr?: string }
  data: { list: Partial<PromotionGoods>[] }
}

export interface PromotionEndpoints {
  '/pintuan/api/goods/page': PromotionPage
  '/groupbuy/api/goods/page': PromotionPage
  '/pinfan/api/goods/page': PromotionPage
  '/bargain/api/goods/page': PromotionPage
  '/presale/api/goods/page': PromotionPage
}
