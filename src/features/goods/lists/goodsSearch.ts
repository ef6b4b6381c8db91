/** What a list of goods is searched by, sorted by and narrowed to, for `<goods-finder>`. */
export const anyGoods = {
  keyword: '',
  order: '',
  sort: '' as '' | 'asc' | 'desc',
  is_free_shipping: 0,
  min_price: '',
  max_price: '',
  category_id: 0 as number | string,
}
export type GoodsSearch = typeof anyGoods
