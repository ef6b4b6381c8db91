/*
 * Divides the pieces of an order line between its special and its usual price, and words the hints
 * that explain this to the customer. Both start from kindOf and from the number of pieces that
 * specialUnits grants, so the prices and the hints agree. The functions change nothing in the
 * line.
 */
import type { PaymentGoods } from '@/features/checkout/contract'
import { getGoodsPromotion } from '@/features/goods/goodsPromotion'
import { specialTerms, specialUnits } from '@/features/goods/specialPrice'

type Priced = Pick<
  PaymentGoods,
  | 'num'
  | 'unit'
  | 'price'
  | 'discount_price'
  | 'original_price'
  | 'is_discount'
  | 'is_member_discount'
  | 'goods_min'
  | 'goods_limit'
  | 'promotion_info'
  | 'get_goods_free'
>

type LineKind = 'plain' | 'discounted' | 'tradeUp'

export function kindOf({
  is_discount,
  get_goods_free,
}: Pick<Priced, 'is_discount' | 'get_goods_free'>): LineKind {
  // An offer outranks a discount, even if the line has too few pieces for the offer.
  if (get_goods_free) return 'tradeUp'
  return is_discount > 0 ? 'discounted' : 'plain'
}

/** The promotion that the line is marked with. */
export const promotionOf = (line: PaymentGoods) =>
  kindOf(line) === 'plain'
    ? undefined
    : getGoodsPromotion({ ...line, get_free_goods: line.get_goods_free })?.content

/** How many pieces of a line cost which price. */
export function piecesByPrice(line: Priced): { price: string; num: number }[] {
  const { num, price, discount_price, original_price, goods_limit } = line
  const isDiscounted = kindOf(line) === 'discounted'
  // Other lines only have a special price if there is a limit for it.
  if (!isDiscounted && !goods_limit) return [{ price, num }]
  const special = specialUnits(num, specialTerms(line))
  // With 15 discounted pieces and a limit of 12, this gives 12 at discount_price and 3 at price.
  // On other lines the rest costs original_price. A part without pieces is dropped, so 6 pieces
  // below a minimum of 10 leave just the usual price.
  return [
    { price: discount_price, num: special },
    { price: isDiscounted ? price : original_price, num: num - special },
  ].filter((pieces) => pieces.num > 0)
}

function limitTips(line: Priced, kind: LineKind) {
  // Expects a limit above zero; priceTips checks that. With a limit of 5, 3 pieces can grow by 2,
  // 5 use it up, and 8 leave 3 at the other price.
  const { num, price, discount_price, original_price, goods_limit } = line
  if (num === goods_limit) return [`提示：正在享受限购数量x${goods_limit}`]
  if (num < goods_limit) return [`提示：当前限购特价您还可购买x${goods_limit - num}`]
  const special = specialUnits(num, specialTerms(line))
  const rest = num - special
  const others = {
    plain: [`原价:${rest}x${original_price}`],
    discounted: [`原价：${rest}x${price}`],
    tradeUp: ['原价', `${rest}x${original_price}`],
  }
  return [`提示：当前限购特价${special}x${discount_price}`, ...others[kind]]
}

/** How the line's quantity fits its special price. */
export function priceTips(line: Priced): string[] {
  const { num, unit, goods_min, goods_limit, is_member_discount, get_goods_free } = line
  const kind = kindOf(line)
  const least = `${goods_min}${unit}`
  // Several hints can apply at once: 4 pieces with an offer from 5 and a discount from 10 get the
  // first two. A plain line hears of its limit just above goods_min.
  return [
    ...(get_goods_free && num < get_goods_free.count
      ? ['提示：暂未达到购买换购数量,如需参与请重新添加购买数量！']
      : []),
    ...(num < goods_min ? [`提示：当前商品起购数量为${least},小于${least}将不享受折扣`] : []),
    ...(goods_limit > 0 && (kind !== 'plain' || num > goods_min) ? limitTips(line, kind) : []),
    ...(is_member_discount > 0 ? ['提示：您已购买过当前特价产品现恢复原价'] : []),
  ]
}
