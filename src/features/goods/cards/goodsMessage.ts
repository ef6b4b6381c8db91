import type { GoodsSku } from '../contract'
import { tradeUpMessages } from '../tradeUp'

export type MessageKind = 'getfree' | 'seckill' | 'discount' | 'wholesale'

const unlimited = '提示：当前商品优惠不限制购买数量'
const tooFew = (least: number) => `提示：当前商品优惠起购数量为${least}，小于${least}将不享受优惠`
const tooMany = (limit: number) => `提示：您已超过限购数量${limit}，超出部分恢复原价`

/** How the quantity splits into units at the ordinary and at the promotion's price. */
const split = ({ price, discount_price }: GoodsSku, name: string, ordinary: number, reduced: number) =>
  `原价：￥${price} x ${ordinary} ${name}：￥${discount_price} x ${reduced}`

function limitMessages(goods: GoodsSku, limit: number, name: string) {
  const { num } = goods
  if (num > limit) return [tooMany(limit), split(goods, name, num - limit, limit)]
  return num < limit ? [`提示：您还可购买${limit - num}，超出部分恢复原价`] : []
}

function seckillMessages(goods: GoodsSku) {
  const { num, goods_min, goods_limit } = goods
  if (!num || goods_min === undefined) return []
  if (num < Number(goods_min)) return [tooFew(Number(goods_min))]
  return goods_limit > 0 ? limitMessages(goods, goods_limit, '秒杀价') : [unlimited]
}

function discountMessages(goods: GoodsSku) {
  const { num, promotion_info } = goods
  if (!num || !promotion_info) return []
  const { goods_min, goods_limit, num_multiple } = promotion_info
  if (num < goods_min) return [tooFew(goods_min)]
  const multiple = Number(num_multiple)
  if (multiple > 1) {
    return [...(goods_limit ? [] : [unlimited]), ...multipleMessages(goods, multiple, goods_limit)]
  }
  if (!goods_limit) return [unlimited]
  return multiple <= 1 ? limitMessages(goods, goods_limit, '特价') : []
}

/** Only whole multiples get the discount. */
function multipleMessages(goods: GoodsSku, multiple: number, limit: number) {
  const { num } = goods
  const rule = `提示：当前特价仅${multiple}的倍数可享受，超出按原价计算`
  const reduced = Math.floor((limit && num > limit ? limit : num) / multiple) * multiple
  const parts = split(goods, '特价', num - reduced, reduced)
  if (limit && num > limit) return [rule, tooMany(limit), parts]
  return reduced && reduced < num ? [rule, parts] : [rule]
}

/** Tells how the goods' promotion applies to the quantity `num` of the record. */
export function promotionMessages(goods: GoodsSku, notShow: readonly MessageKind[] = []): string[] {
  const { promotion_label, is_getfree, get_free_goods } = goods
  const isHidden = (kind: MessageKind) => notShow.includes(kind)
  if (promotion_label === 'seckill') return isHidden('seckill') ? [] : seckillMessages(goods)
  if (promotion_label === 'discount') return isHidden('discount') ? [] : discountMessages(goods)
  if (promotion_label === 'wholesale' || isHidden('getfree')) return []
  return is_getfree || get_free_goods ? tradeUpMessages(goods) : []
}
