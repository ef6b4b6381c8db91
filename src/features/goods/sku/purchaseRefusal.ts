import type { GoodsSku } from '../contract'

/** Why this customer can't buy a goods item at all; empty when he can. */
export function purchaseRefusal(goods: GoodsSku) {
  const { goods_state, is_in_business_scope, sale_control, is_commodity } = goods
  if (goods_state !== 1) return '该商品已下架'
  if (is_in_business_scope === 0) return '您暂无经营权限!'
  if (sale_control && !sale_control.is_member_by) return sale_control.not_buy_msg || '暂无权限'
  return is_commodity ? '当前为副商品,请前往主商品购买!' : ''
}
