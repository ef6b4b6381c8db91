/*
 * Turns an sku into the goods record that one viewer gets. recordOf first settles the viewer's
 * rights, terms and quantity rules, and takes the price in force from the terms. The description,
 * the offers and, for a salesman, the commission are then spread into the same object. As rights,
 * prices and limits depend on the viewer, a record must not be reused for another one.
 */
import { formatCents } from '../../src/services/money.ts'
import type { Goods, Sku } from '../catalogue/catalogue.ts'
import type { LabelName } from '../catalogue/table.ts'
import { commissionRates, promotionTypeOf } from './commissionRates.ts'
import { descriptionOf, labelsOf, tagColours } from './description.ts'
import { offersOf, yuanFor } from './offers.ts'
import { currentPrice, type Terms } from './pricing.ts'
import { isInScope } from './salesControl.ts'
import { couponPrice, quantityRules, rightTo, termsOf, type Viewer } from './viewer.ts'

/** What a salesman earns on a unit at its present price. */
function commission(terms: Terms, { salesman, shop }: Viewer) {
  if (!salesman) return {}
  const { level } = shop.staff.positionOf(salesman)
  const promotion_type = promotionTypeOf(terms.special?.kind)
  // Rounded to whole cents: a price of 1250 at a rate of 0.05 gives 62.5, so 63.
  const money = Math.round(currentPrice(terms) * commissionRates[promotion_type][level])
  return {
    salesman_level: level,
    salesman_commission: [{ promotion_type, salesman_commission: formatCents(money) }],
  }
}

/** The suggested retail price, which ends in .90. */
const retailPrice = ({ price }: Sku) => Math.ceil((price * 1.6) / 100) * 100 - 10

/**
 * The order decides the number sent, so new entries belong at the end. Goods with both the first
 * and the last label get 1.
 */
const waysToRecommend: LabelName[] = ['新品', '独家代理', '热销']

/** 1 new, 2 selected, 3 recommended, 0 none of these. */
export const recommendationOf = ({ labels }: Goods) =>
  waysToRecommend.findIndex((label) => labels?.includes(label)) + 1

/** A goods item as this viewer sees it, in lists, details and carts. */
export function recordOf(sku: Sku, viewer: Viewer) {
  const { goods } = sku
  const right = rightTo(goods, viewer)
  const yuan = yuanFor(Boolean(right.view_price))
  const terms = termsOf(sku, viewer)
  const { pack, perOrder, perCustomer, purchased, stock } = quantityRules(sku, viewer)
  // Wholesale steps don't count here, as they depend on a quantity. The coupon price starts from
  // this price.
  const price = currentPrice(terms)
  const discount_price = yuan(price)
  // Without a member or coupon price, the field holds a formatted 0 rather than nothing. A limit
  // per customer wins over one per order: with 5 and 20, limit_type is 2 and max_buy is 5. A price
  // of 1230 gives a market price of 1990.
  return {
    ...descriptionOf(sku),
    price: yuan(sku.price),
    discount_price,
    member_price: yuan(terms.memberPrice ?? 0),
    market_price: yuan(retailPrice(sku)),
    coupon_price: yuan(couponPrice(sku, viewer, price) ?? 0),
    join_coupon: goods.lowestPrice ? 0 : 1,
    promotion_color: tagColours,
    ...offersOf(sku, viewer, terms, yuan, discount_price),

    stock,
    stock_name: stock > 10_000 ? '充足' : '',
    goods_state: goods.discontinued ? 0 : 1,
    is_limit: perOrder || perCustomer ? 1 : 0,
    limit_type: perCustomer ? 2 : 1,
    max_buy: perCustomer || perOrder,
    min_buy: pack,
    purchased_num: purchased,
    is_in_business_scope: isInScope(right) ? 1 : 0,
    sale_control: right,

    is_virtual: goods.virtual ? 1 : 0,
    is_free_shipping: goods.freeShipping ? 1 : 0,
    recommend_way: recommendationOf(goods),
    goods_label: labelsOf(goods),
    is_jc: goods.tender ? 1 : 0,
    traceability_code: goods.insured && goods.goods_id % 4 === 0 ? 1 : 0,
    ...commission(terms, viewer),
  }
}
