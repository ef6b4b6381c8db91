import type { ComponentGoods, GoodsSku } from '@/features/goods/contract'
import type { GoodsSearchFields } from '@/features/goods/lists/goodsSearch'
import { priceInForce } from '@/features/goods/price'
import { priceRight } from '@/features/goods/salesControl'
import { toCents } from '@/services/money'

/** NaN, which no range holds, where the user may not see it. */
const priceOf = (goods: GoodsSku) => (priceRight(goods, 'text').allowed ? toCents(priceInForce(goods)) : NaN)

/**
 * What a customer looks for among the goods of a zone, as far as they tell: the shop may send them all, whatever he looks for.
 * Their categories only the shop knows.
 */
export function findGoods(
  all: ComponentGoods[],
  { keyword, order, sort, min_price, max_price, is_free_shipping }: GoodsSearchFields,
) {
  const word = keyword.trim().toLowerCase()
  const found = all.filter((goods) => {
    const text = `${goods.goods_name} ${goods.attr?.attr_factory ?? ''}`.toLowerCase()
    return (
      text.includes(word) &&
      // What doesn't tell stays.
      (!is_free_shipping || Number(goods.is_free_shipping) !== 0) &&
      (!min_price || priceOf(goods) >= toCents(min_price)) &&
      (!max_price || priceOf(goods) <= toCents(max_price))
    )
  })
  /** What has no price to show, or doesn't tell its sales, comes last. */
  function placeOf(goods: ComponentGoods) {
    const value = order === 'sale_num' ? Number(goods.sale_num) : priceOf(goods)
    return Number.isNaN(value) ? Infinity : sort === 'asc' ? value : -value
  }
  return order ? found.sort((one, other) => placeOf(one) - placeOf(other) || 0) : found
}
