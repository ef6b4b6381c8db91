/*
 * Turns a checkout request into a priced purchase, then checks it and makes an order draft from
 * it. purchaseOf reads the choices, lets the kind read the basket, finds the coupons that fit and
 * puts everything into one bill. It leaves a chosen coupon that no longer fits unset instead of
 * refusing it, so a proposal can still be shown. Stock, quantities and the least amount are
 * checked in checkPurchase alone, and draftOf doesn't repeat that.
 */
import { formatCents, toCents } from '../../src/services/money.ts'
import { checkQuantity } from '../goods/pricing.ts'
import { quantityRules, viewerOf, type Viewer } from '../goods/viewer.ts'
import { customerCard } from '../member/levels/cards.ts'
import { billOf, lackingFor, reductionsFor } from '../orders/bill.ts'
import { costOf } from '../orders/invoice.ts'
import type { OrderDraft } from '../orders/life.ts'
import { settlementTypes } from '../orders/settlementTypes.ts'
import type { Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { BasketLine } from './basket.ts'
import { readChoices } from './choices.ts'
import { addressKind, checkAddress, deliveryOf, freightOf } from './delivery.ts'
import { checkInvoice } from './invoice.ts'
import type { CheckoutKind } from './kind.ts'
import { formFor, readForm } from './orderForm.ts'
import { refuseOrder } from './refusals.ts'
import { tradeUpLines } from './tradeUps.ts'

/** The parts of a request that a checkout needs. */
export type Wish = Pick<Call<object>, 'shop' | 'visitor' | 'member' | 'fields'>

/** An order as it would be now, with what the customer could still choose. */
export type Purchase = ReturnType<typeof purchaseOf>

export function purchaseOf(call: Wish, kind: CheckoutKind) {
  const { shop } = call
  const member = call.member()
  const buyer = shop.staff.buyerFor(member)
  if (buyer.role !== 'customer') throw new Refusal('请先绑定客户')
  const sent = readChoices(call.fields)
  // A card, invoice or coupon that the kind doesn't allow is dropped without a refusal, before
  // anything is priced.
  const allows = (choice: CheckoutKind['allows'][number]) => kind.allows.includes(choice)
  const choices = {
    ...sent,
    card: allows('card') ? sent.card : undefined,
    invoice: allows('invoice') ? sent.invoice : undefined,
    coupon_id: allows('coupons') ? sent.coupon_id : 0,
  }
  // Must be complete before the basket is read, so that a card chosen in this same order is
  // already known when the lines are priced.
  const viewer: Viewer = { ...viewerOf(call), withCard: Boolean(choices.card) || undefined }

  // Kept in the purchase so that the same fields can be read again for another viewer, as the card
  // recommendation does to compare amounts with and without a card.
  const read = (other: Viewer) => kind.read(call.fields, other, member)
  const basket = read(viewer)
  const { lines } = basket
  const tradeUps = tradeUpLines(lines, choices.freeGoodsMap, viewer)
  // One line that isn't virtual is enough to make the whole order need delivery.
  const isVirtual = lines.every(({ goods }) => goods.virtual)
  // Each coupon that the lines qualify for is billed on its own to learn what it saves, and the
  // largest saving comes first: 12 yuan off is listed before 5 yuan off. The chosen coupon is
  // looked up in this list only.
  const coupons = (allows('coupons') ? shop.coupons.usable(buyer.member_id) : [])
    .filter(({ type }) => lackingFor(type, lines) === 0)
    .map((coupon) => ({ coupon, saving: billOf(lines, { coupon: coupon.type }).money.coupon_money }))
    .sort((one, other) => other.saving - one.saving)
    .map(({ coupon }) => coupon)
  // A card bought with this order takes the place of one already held, so its free shipping counts
  // at once.
  const card = choices.card ? customerCard : shop.cards.heldBy(buyer)?.card
  const coupon = coupons.find(({ coupon_id }) => coupon_id === choices.coupon_id)
  // Only customers themselves can spend their balance and points, not their salesmen.
  const wallet = buyer === member ? shop.wallets.of(buyer) : undefined
  const balance = wallet ? shop.wallets.balanceOf(buyer) : 0

  return {
    shop,
    buyer,
    balance,
    salesman: buyer === member ? undefined : member,
    viewer,
    choices,
    allows,
    read,
    basket,
    tradeUps,
    isVirtual,
    coupons,
    coupon,
    address: shop.addresses.defaultOf(
      buyer.member_id,
      kind.proposesAddress ? 1 : addressKind(choices.delivery),
    ),
    form: allows('form') ? formFor(lines.map(({ goods }) => goods)) : undefined,
    bill: billOf(lines, {
      coupon: coupon?.type,
      // The points can be below 0, when a refund has taken back points that were already spent.
      points: allows('points') ? Math.max(wallet?.point ?? 0, 0) : 0,
      usesPoints: choices.usesPoints,
      balance: choices.usesBalance ? balance : 0,
      freight: isVirtual || card?.shipsFree || basket.shipsFree ? undefined : freightOf(choices.delivery),
      card: choices.card && customerCard.prices[choices.card],
      invoice: choices.invoice && costOf(choices.invoice),
      deposit: basket.deposit,
      tradeUps: tradeUps.reduce((sum, { amount }) => sum + amount, 0),
    }),
  }
}

/** The least order amount. Virtual goods and promotions have none. */
export const leastMoney = ({ isVirtual, basket }: Pick<Purchase, 'isVirtual' | 'basket'>) =>
  isVirtual || basket.promotion ? 0 : toCents(20)

/** Refuses goods that aren't available, an order that is too small, and an address to which the shop can't deliver. */
export function checkPurchase(purchase: Purchase) {
  const { basket, tradeUps, viewer, shop, bill, isVirtual, choices, coupon, address } = purchase
  const { lines, packages = [] } = basket
  const numOf = (chosen: BasketLine[]) => chosen.reduce((sum, { num }) => sum + num, 0)
  const refuse = ({ goods }: BasketLine, reason: string) => refuseOrder('goods', `${goods.name}：${reason}`)

  const usual = lines.filter(({ isFixed }) => !isFixed)
  for (const line of usual) {
    // Units of the same goods in other lines, such as another specification. With lines of 2 and
    // 3, the first is checked as 2 with 3 beside it.
    const beside = numOf(usual.filter((other) => other.goods === line.goods && other !== line))
    const refusal = checkQuantity({ ...quantityRules(line.sku, viewer), beside }, line.num)
    if (refusal) throw refuse(line, refusal.message)
  }
  const all = [...lines, ...tradeUps]
  // Adds up all lines of a sku, trade-ups included. With 3 in stock, a line of 2 and a trade-up of
  // 2 would each fit alone, but together they are refused.
  const soldOut = all.find(({ sku }) => numOf(all.filter((other) => other.sku === sku)) > shop.stock.of(sku))
  if (soldOut) throw refuse(soldOut, '库存不足')
  const short = lines.find(({ source, num }) => source && num > shop.stock.of(source))
  if (short) throw refuse(short, '活动库存不足')
  const missing = packages.find(({ pack, num }) => num > shop.stock.of(pack))
  if (missing) throw refuseOrder('goods', `${missing.pack.name}：套餐库存不足`)

  // Without the coupon, the order would cost more than the customer has seen.
  if (choices.coupon_id && !coupon) throw refuseOrder('choice', '所选优惠券已不可用，请重新选择')
  const least = leastMoney(purchase)
  if (bill.money.order_money < least) throw refuseOrder('choice', `订单不得小于${formatCents(least)}元`)
  const goods = all.map((line) => line.goods)
  if (!isVirtual) checkAddress(choices.delivery, address, goods)
}

/** The order that is to be created. Refuses the purchase if something is missing that the customer has to fill in. */
export function draftOf(purchase: Purchase): OrderDraft {
  const { shop, buyer, salesman, basket, tradeUps, coupon, bill, choices, address, isVirtual, form } =
    purchase
  const settlement = settlementTypes.find(({ id }) => id === choices.settle_type_id)
  if (!settlement) throw refuseOrder('choice', '请选择结算方式')
  if (choices.invoice) checkInvoice(choices.invoice, isVirtual)
  // The trade-ups must stay last. The bill was made from the basket's lines alone and `paid` is
  // matched by index, so after two basket lines a trade-up has index 2, finds no entry and takes
  // its own `amount`.
  const lines = [...basket.lines, ...tradeUps]
  // Building this object can still refuse the order, because deliveryOf and readForm throw. With a
  // deposit no hours are passed, so the requested delivery time isn't checked.
  return {
    buyer,
    salesman,
    lines: lines.map(({ sku, num, charges, offer, source, amount }, index) => ({
      sku,
      num,
      charges,
      offer,
      source,
      paid: bill.paid[index] ?? amount,
    })),
    packages: basket.packages ?? [],
    promotion: basket.promotion,
    invoice: choices.invoice,
    money: bill.money,
    delivery: deliveryOf(choices.delivery, address, isVirtual, basket.deposit ? undefined : shop.localHours),
    settlement,
    coupon,
    reductions: reductionsFor(basket.lines).flatMap(({ reduction, reached }) =>
      reached ? [{ reduction, rule: reached }] : [],
    ),
    card: choices.card,
    buyer_message: choices.buyer_message,
    receipt_type: choices.receipt_type,
    form: readForm(form, choices.form_data),
  }
}
