/** What a list of goods can be narrowed to, for `<goods-finder>`. */
export const anyGoods = {
  is_free_shipping: 0,
  min_price: '',
  max_price: '',
  category_id: 0 as number | string,
}

/** The fields with which such a list is requested. */
export type GoodsSearchFields = typeof anyGoods & {
  keyword: string
  order: string
  sort: '' | 'asc' | 'desc'
}
