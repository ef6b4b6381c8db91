import type { GoodsSku } from '../contract'
import type { GoodsRecord } from '../detailContract'

/** The fields of a goods item that can prevent a purchase. Some records only have the first. */
type Refusable = Pick<GoodsSku, 'sale_control'> &
  Partial<Pick<GoodsRecord, 'goods_state' | 'is_in_business_scope' | 'is_commodity'>>

/** Why the customer has no right to buy; empty otherwise. Some promotions have a rule of their own. */
function rightRefusal({ is_in_business_scope, sale_control }: Refusable) {
  if (is_in_business_scope === 0) return '您暂无经营权限!'
  return sale_control && !sale_control.is_member_by ? sale_control.not_buy_msg || '暂无权限' : ''
}

/** Why this customer can't buy a goods item at all; empty otherwise. */
export function purchaseRefusal<Goods extends Refusable>(
  goods: Goods,
  refusal: (goods: Goods) => string = rightRefusal,
) {
  const { goods_state = 1, is_commodity } = goods
  if (goods_state !== 1) return '该商品已下架'
  return refusal(goods) || (is_commodity ? '当前为副商品,请前往主商品购买!' : '')
}
