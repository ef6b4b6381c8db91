import type { GoodsSku } from '@/features/goods/contract'
import type { GoodsSearchFields } from '@/features/goods/lists/goodsSearch'
import { priceInForce } from '@/features/goods/price'
import { priceRight } from '@/features/goods/salesControl'
import { toCents } from '@/services/money'

/** NaN, which no range holds, where the user may not see it. */
const priceOf = (goods: GoodsSku) => (priceRight(goods, 'text').allowed ? toCents(priceInForce(goods)) : NaN)

type Wanted = Pick<GoodsSearchFields, 'keyword' | 'order' | 'sort' | 'min_price' | 'max_price'>

/** What a customer looks for among the goods of a zone. The shop sends them all, whatever he looks for. */
export function findGoods(all: GoodsSku[], { keyword, order, sort, min_price, max_price }: Wanted) {
  const word = keyword.trim().toLowerCase()
  const found = all.filter((goods) => {
    const text = `${goods.goods_name} ${goods.attr?.attr_factory ?? ''}`.toLowerCase()
    return (
      text.includes(word) &&
      (!min_price || priceOf(goods) >= toCents(min_price)) &&
      (!max_price || priceOf(goods) <= toCents(max_price))
    )
  })
  /** What has no price to show comes last. */
  function placeOf(goods: GoodsSku) {
    const price = priceOf(goods)
    return Number.isNaN(price) ? Infinity : sort === 'asc' ? price : -price
  }
  return order ? found.sort((one, other) => placeOf(one) - placeOf(other) || 0) : found
}
