import type { GoodsSku } from '../contract'
import { specialTerms, specialUnits } from '../specialPrice'
import { tradeUpMessages } from '../tradeUp'

export type MessageKind = 'getfree' | 'seckill' | 'discount' | 'wholesale'

/** The names of the special price in a flash sale and in a discount. */
const reducedNames = { seckill: '秒杀价', discount: '特价' }

/** How a special price applies to the quantity. */
function specialMessages(goods: GoodsSku, kind: keyof typeof reducedNames) {
  const { num, price, discount_price, goods_min, promotion_info } = goods
  if (!num || (goods_min === undefined && (kind === 'seckill' || !promotion_info))) return []
  const terms = specialTerms(goods)
  const { least, limit, multiple } = terms
  if (num < least) return [`提示：当前商品优惠起购数量为${least}，小于${least}将不享受优惠`]
  const reduced = specialUnits(num, terms)
  return [
    !limit && '提示：当前商品优惠不限制购买数量',
    multiple > 1 && `提示：当前特价仅${multiple}的倍数可享受，超出按原价计算`,
    limit > 0 && num > limit && `提示：您已超过限购数量${limit}，超出部分恢复原价`,
    multiple === 1 && num < limit && `提示：您还可购买${limit - num}，超出部分恢复原价`,
    reduced > 0 &&
      reduced < num &&
      `原价：￥${price} x ${num - reduced} ${reducedNames[kind]}：￥${discount_price} x ${reduced}`,
  ].filter((message) => message !== false)
}

/** How the goods' promotion applies to the quantity `num` of the record. */
export function promotionMessages(goods: GoodsSku, notShow: readonly MessageKind[] = []): string[] {
  const { promotion_label, is_getfree, get_free_goods } = goods
  const isHidden = (kind: MessageKind) => notShow.includes(kind)
  if (promotion_label === 'seckill' || promotion_label === 'discount') {
    return isHidden(promotion_label) ? [] : specialMessages(goods, promotion_label)
  }
  if (promotion_label === 'wholesale' || isHidden('getfree')) return []
  return is_getfree || get_free_goods ? tradeUpMessages(goods) : []
}
