import type { GoodsSku } from './contract'

/** The fields of a goods record that show its promotion. */
interface PromotedGoods extends Pick<GoodsSku, 'promotion_label' | 'bl_id'> {
  get_free_goods?: object
}

interface Promotion {
  type: string
  content: string
  applies: (goods: PromotedGoods) => unknown
}

/** The first one that applies is used. */
const promotions: Promotion[] = [
  { type: 'getfree', content: '换购', applies: ({ get_free_goods }) => get_free_goods },
  { type: 'seckill', content: '秒杀', applies: ({ promotion_label }) => promotion_label === 'seckill' },
  { type: 'discount', content: '折扣', applies: ({ promotion_label }) => promotion_label === 'discount' },
  { type: 'wholesale', content: '阶梯', applies: ({ promotion_label }) => promotion_label === 'wholesale' },
  { type: 'bundling', content: '组合套餐', applies: ({ bl_id }) => bl_id },
]

/** The one promotion that a goods item is known by. */
export const getGoodsPromotion = (goods: PromotedGoods) => promotions.find(({ applies }) => applies(goods))
