import { formatCents } from '../../src/services/money.ts'
import { valueOf } from '../catalogue/offers/couponTypes.ts'
import { nameAndKind, ruleOf } from '../catalogue/offers/fullReductions.ts'
import type { Coupon } from '../coupons/coupons.ts'
import { cardUnits, customerCard } from '../member/levels/cards.ts'
import { inYuan, reductionsFor } from '../orders/bill.ts'
import { freightOf, isComplete, offeredTypes } from './delivery.ts'
import { goodsLine } from './goodsLine.ts'
import { invoiceOffer } from './invoice.ts'
import { leastMoney, type Purchase } from './purchase.ts'

const couponRecord = ({ coupon_id, type, end }: Coupon) => ({ coupon_id, ...valueOf(type), end_time: end })

/** The app shows only one full reduction. One that takes money off comes first, then one that is reached, then any other. */
function promotionOf({ basket, bill, choices }: Purchase) {
  const reductions = reductionsFor(basket.lines)
  const reached = reductions.filter((each) => each.reached)
  const saving = reached.find((each) => each.reached?.off || each.reached?.rate)
  const { reduction } = saving ?? reached[0] ?? reductions[0] ?? {}
  const freeFrom = freightOf(choices.delivery)?.freeFrom ?? Infinity
  return {
    ...(reduction && {
      manjian: { manjian_info: { ...nameAndKind(reduction), rule: reduction.rules.map(ruleOf) } },
    }),
    ...(bill.money.goods_money >= freeFrom && { freeshipping: { price: formatCents(freeFrom) } }),
  }
}

/** The fields that may change with each choice of the customer. */
export function calculationOf(purchase: Purchase) {
  const { basket, viewer, address, coupons, bill } = purchase
  return {
    ...inYuan(bill.money),
    // Also sent if there is none, to replace the former address in the app.
    member_address: address ?? null,
    shop_goods_list: {
      goods_list: basket.lines.map((line) => goodsLine(line, basket.lines, viewer)),
      coupon_list: coupons.map(couponRecord),
      promotion: promotionOf(purchase),
      max_usable_point: bill.max_usable_point,
      invoice_delivery_money: formatCents(bill.money.invoice_delivery_money),
    },
  }
}

/** A customer card, if the goods would cost less with it. */
function recommendedCard({ shop, buyer, viewer, read, allows }: Purchase) {
  if (!allows('card') || shop.cards.heldBy(buyer)) return null
  const amountWith = (withCard: boolean) =>
    read({ ...viewer, withCard }).lines.reduce((sum, { amount }) => sum + amount, 0)
  const saving = amountWith(false) - amountWith(true)
  if (!saving) return null
  return {
    level_name: customerCard.level_name,
    discount_money: formatCents(saving),
    charge_rule: Object.fromEntries(cardUnits.map((unit) => [unit, formatCents(customerCard.prices[unit])])),
  }
}

/** All that a checkout shows when it opens. */
export function proposalOf(purchase: Purchase, isFlat = false) {
  const { shop, buyer, balance, salesman, basket, address, isVirtual, form, choices, allows } = purchase
  const goods_num = basket.lines.reduce((sum, { num }) => sum + num, 0)
  const receipt = allows('receipt') ? 1 : 0
  const ways = {
    express_type: isVirtual ? [] : offeredTypes(choices.place, choices.chosenStore),
    local_config: { info: shop.localHours },
  }
  const { shop_goods_list, ...calculation } = calculationOf(purchase)
  return {
    ...calculation,
    shop_goods_list: {
      ...shop_goods_list,
      ...(!isFlat && ways),
      invoice: allows('invoice') ? invoiceOffer(isVirtual) : undefined,
    },
    ...(isFlat && ways),
    member_account: { balance_total: formatCents(balance), mobile: buyer.mobile },
    ...(!isVirtual &&
      address &&
      !isComplete(address) && { address_perfect: 2, address_perfect_text: '请补全收货地址的地区和详细地址' }),
    invoices: {
      invoice_status: receipt,
      invoice_status_two: receipt,
      invoice_status_three: receipt,
    } as const,
    recommend_member_card: recommendedCard(purchase),
    is_virtual: isVirtual ? 1 : 0,
    system_form: form,
    // Only ordinary orders send this field. They are also the only ones with receipts.
    is_agent: receipt ? Number(Boolean(salesman)) : undefined,
    goods_num,
    num: goods_num,
    min_buy_money: formatCents(leastMoney(purchase)),
    ...basket.terms,
  }
}
