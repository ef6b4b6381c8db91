import { formatCents } from '../../src/services/money.ts'
import { recordOf } from '../goods/records.ts'
import { specialFor, termsOf, type Viewer } from '../goods/viewer.ts'
import type { BasketLine } from './basket.ts'
import { tradeUpOffer } from './tradeUps.ts'

/**
 * What a line costs, in the fields that the app reads. There are two ways: `price` for each unit, or `discount_price`
 * for up to `goods_limit` units and the full price for the rest.
 */
function pricesOf({ sku, num, charges, isFixed }: BasketLine, hasTradeUp: boolean, viewer: Viewer) {
  const [first = { price: sku.price, num }, rest] = charges
  const limited = { discount_price: formatCents(first.price), goods_limit: rest ? first.num : 0 }
  const special = isFixed || hasTradeUp ? undefined : termsOf(sku, viewer).special
  const from = special ? Math.max(special.from, special.multiple) : 0
  const full = formatCents(sku.price)
  if (special && (num < from || first.price === special.price)) {
    return {
      is_discount: 1,
      price: full,
      discount_price: formatCents(special.price),
      original_price: full,
      goods_min: from,
      goods_limit: limited.goods_limit || special.limit,
    }
  }
  return { is_discount: 0, price: formatCents(first.price), original_price: full, goods_min: 0, ...limited }
}

/** A line as the checkout shows it. */
export function goodsLine(line: BasketLine, lines: BasketLine[], viewer: Viewer) {
  const { sku, num, isFixed } = line
  const { goods } = sku
  const get_goods_free = tradeUpOffer(line, lines, viewer)
  const { promotion_label, bl_id, ...record } = recordOf(sku, viewer)
  return {
    ...record,
    num,
    ...pricesOf(line, Boolean(get_goods_free), viewer),
    ...(line.offer === 'bundling' ? { bl_id } : !isFixed && { promotion_label }),
    is_member_discount: specialFor(goods, viewer)?.isUsedUp ? 1 : 0,
    sku_spec_format: goods.skus.length > 1 ? sku.values.map((spec_value_name) => ({ spec_value_name })) : [],
    get_goods_free,
  }
}
