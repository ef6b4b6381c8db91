/*
 * Describes the ordinary kind of checkout: its endpoints, the rows of its sum, the choices it
 * starts with and the extra fields it sends. The shared checkout gets all this as one object and
 * passes in the proposal and the choices. Trade-up goods are handled here because the shop's
 * goods_money doesn't contain them.
 */
import { ordinaryOrder, type OrderPaymentData } from '@/features/checkout/contract'
import type { CheckoutKind } from '@/features/checkout/kind'
import { freeGoodsMap, tradeUpTotal } from '@/features/checkout/tradeUps'
import { periodsOf } from '@/features/member/levels/periods'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { formatCents, toCents } from '@/services/money'

/** The receipts that the shop gives. */
export const receiptsOf = ({ invoices }: OrderPaymentData) =>
  [
    { value: 1, name: '无', isOffered: invoices.invoice_status },
    { value: 2, name: '普票', isOffered: invoices.invoice_status_two },
    { value: 3, name: '专票', isOffered: invoices.invoice_status_three },
  ].filter(({ isOffered }) => isOffered)

/** For how long the customer can buy the recommended card. */
export const cardChargeType = ({ recommend_member_card: card }: OrderPaymentData) =>
  card ? periodsOf(card).map((period) => ({ ...period, price: Number(period.price) })) : []

/** The chosen offer. If it isn't among the offers, the first one. */
const firstOf = <Offer>(offers: readonly Offer[], isChosen: (offer: Offer) => boolean) =>
  offers.find(isChosen) ?? offers[0]

const linesOf = (proposal: OrderPaymentData) => proposal.shop_goods_list.goods_list

/** An order of goods at their usual terms. */
export const ordinaryCheckout: CheckoutKind = {
  seed: orderSeeds.orderCreateData,
  endpoints: ordinaryOrder,
  isOrdinary: true,
  hasForm: true,
  // Trade-up goods are added in cents, which avoids rounding errors: 100.00 and 12.00 give 112.00.
  // A sum that can't be read counts as 0.
  sums: (proposal, { tradeUps }) => [
    {
      name: '商品总金额',
      money: formatCents(
        (toCents(proposal.goods_money) || 0) + tradeUpTotal(linesOf(proposal), tradeUps).cents,
      ),
    },
    { name: '满减优惠', sign: '减', money: proposal.promotion_money },
    { name: '优惠券', sign: '减', money: proposal.coupon_money },
    { name: '运费', sign: '+', money: proposal.is_virtual ? '0' : proposal.delivery_money },
    { name: '积分抵扣', sign: '-', money: proposal.point_money },
    { name: '客户卡', sign: '+', money: proposal.member_card_money },
  ],
  delivery: { needsHours: true },
  ordered: { told: '交易成功' },
  // Keeps what the customer chose as long as the proposal still offers it, otherwise takes the
  // first offer. Points are used unless the customer declined; ?? keeps that 0. Without a
  // recommended card, is_open_card is falsy and there is no term.
  defaults: (proposal, chosen) => ({
    is_point: chosen.is_point ?? 1,
    receipt_type: firstOf(receiptsOf(proposal), ({ value }) => value === chosen.receipt_type)?.value ?? 1,
    is_open_card: proposal.recommend_member_card && chosen.is_open_card,
    member_card_unit: firstOf(cardChargeType(proposal), ({ key }) => key === chosen.member_card_unit)?.key,
  }),
  // The map is keyed by the goods of the line, such as {"7":[9]}.
  fields: (proposal, { tradeUps }) => ({ freeGoodsMap: freeGoodsMap(linesOf(proposal), tradeUps) }),
}
