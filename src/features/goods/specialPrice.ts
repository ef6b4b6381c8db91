import type { GoodsSku } from './contract'
import type { GoodsRecord } from './detailContract'

/** What a special price asks of a quantity. */
export interface SpecialTerms {
  /** The least quantity that gets it. */
  least: number
  /** The most units that get it; 0 for no limit. */
  limit: number
  /** Only whole multiples of this get it. */
  multiple: number
}

/** The terms of a discount or a flash sale. The shop sends them with the goods or with the promotion. */
export const specialTerms = ({
  goods_min,
  goods_limit,
  promotion_info: promotion,
}: Pick<GoodsSku, 'goods_min' | 'goods_limit' | 'promotion_info'>): SpecialTerms => ({
  least: Number(goods_min ?? 0) || promotion?.goods_min || 0,
  limit: goods_limit || promotion?.goods_limit || 0,
  multiple: Number(promotion?.num_multiple) || 1,
})

/** A customer who has used up a special price pays the usual one for any quantity. The shop may still send the limit. */
export const isUsedUp = ({ is_member_discount }: Pick<GoodsRecord, 'is_member_discount'>) =>
  Number(is_member_discount) > 0

/** How many of `num` units get the special price. The others cost the usual one. */
export function specialUnits(num: number, { least, limit, multiple }: SpecialTerms) {
  if (num < least) return 0
  const most = limit > 0 ? Math.min(num, limit) : num
  return most - (most % multiple)
}
