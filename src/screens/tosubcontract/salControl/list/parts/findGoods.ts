import type { ComponentGoods, GoodsSku } from '@/features/goods/contract'
import type { GoodsSearchFields } from '@/features/goods/lists/goodsSearch'
import { priceInForce } from '@/features/goods/price'
import { priceRight } from '@/features/goods/salesControl'
import { toCents } from '@/services/money'

/** NaN if the user may not see the price, so that no price range includes it. */
const priceOf = (goods: GoodsSku) => (priceRight(goods, 'text').allowed ? toCents(priceInForce(goods)) : NaN)

/**
 * Finds what a customer is looking for among the goods of a zone: the shop may send them all, whatever it is asked for. Only the
 * shop knows their categories.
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
      // Goods without this field stay.
      (!is_free_shipping || Number(goods.is_free_shipping) !== 0) &&
      (!min_price || priceOf(goods) >= toCents(min_price)) &&
      (!max_price || priceOf(goods) <= toCents(max_price))
    )
  })
  /** Goods without a visible price, or without sales figures, come last. */
  function placeOf(goods: ComponentGoods) {
    const value = order === 'sale_num' ? Number(goods.sale_num) : priceOf(goods)
    return Number.isNaN(value) ? Infinity : sort === 'asc' ? value : -value
  }
  return order ? found.sort((one, other) => placeOf(one) - placeOf(other) || 0) : found
}
