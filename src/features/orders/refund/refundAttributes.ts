/**
 * Turns the goods of a refund into labelled rows in a fixed order, with a fallback where the shop
 * sent nothing, and then drops the rows whose label is hidden.
 */
type Text = string | number | boolean | null

interface GoodsAttributes {
  attr?: { attr_factory?: Text; attr_specs?: Text; attr_validity?: Text } | null
  stock_name?: Text
  stock?: Text
  goods_stock?: Text
  unit?: Text
  num?: Text
  business_scope_name?: Text
}

/** The attributes of refunded goods, without the `hidden` ones. The first has no label. */
export function refundAttributes(goods: GoodsAttributes, hidden: readonly string[] = []) {
  // A `stock_name` that isn't empty wins over the numbers. `stock` comes next even when it is 0,
  // so 0 with a `goods_stock` of 9 gives 0.
  const { attr, stock_name, stock, goods_stock } = goods
  const rows = [
    { name: '', value: attr?.attr_factory ?? '-' },
    { name: '库存', value: stock_name || (stock ?? goods_stock ?? '') },
    { name: '规格', value: attr?.attr_specs ?? '' },
    { name: '单位', value: goods.unit ?? '' },
    { name: '数量', value: goods.num ?? '' },
    { name: '效期', value: String(attr?.attr_validity ?? '').trim() || '-' },
    { name: '经营范围', value: goods.business_scope_name || '无' },
  ]
  return rows.filter(({ name }) => !hidden.includes(name))
}
