import { ordinaryOrder, type OrderPaymentData } from '@/features/checkout/contract'
import type { CheckoutKind } from '@/features/checkout/kind'
import { periodsOf } from '@/features/member/levels/periods'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { formatCents, toCents } from '@/services/money'
import { freeGoodsMap, freeGoodsMoney, keepTicked } from './exchangeGoods'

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

/** The chosen one of what is offered, or else the first. */
const firstOf = <Offer>(offers: readonly Offer[], isChosen: (offer: Offer) => boolean) =>
  offers.find(isChosen) ?? offers[0]

const linesOf = (order: OrderPaymentData) => order.shop_goods_list.goods_list

/** An order of goods at their usual terms. */
export const ordinaryCheckout: CheckoutKind = {
  seed: orderSeeds.orderCreateData,
  endpoints: ordinaryOrder,
  hasForm: true,
  hasSettlement: true,
  hasConditions: true,
  sums: (order) => [
    {
      name: '商品总金额',
      money: formatCents((toCents(order.goods_money) || 0) + freeGoodsMoney(linesOf(order))),
    },
    { name: '满减优惠', sign: '减', money: order.promotion_money },
    { name: '优惠券', sign: '减', money: order.coupon_money },
    { name: '运费', sign: '+', money: order.is_virtual ? '0' : order.delivery_money },
    { name: '积分抵扣', sign: '-', money: order.point_money },
    { name: '客户卡', sign: '+', money: order.member_card_money },
  ],
  delivery: { needsHours: true, showsSingle: true },
  ordered: { told: '交易成功' },
  defaults: (order, chosen) => ({
    settle_type_id: chosen.settle_type_id ?? 1,
    is_pay: chosen.is_pay ?? 1,
    is_point: chosen.is_point ?? 1,
    receipt_type: firstOf(receiptsOf(order), ({ value }) => value === chosen.receipt_type)?.value ?? 1,
    is_open_card: order.recommend_member_card && chosen.is_open_card,
    member_card_unit: firstOf(cardChargeType(order), ({ key }) => key === chosen.member_card_unit)?.key,
  }),
  fields: (order) => ({ freeGoodsMap: freeGoodsMap(linesOf(order)) }),
  added: {
    money: (order) => freeGoodsMoney(linesOf(order)),
    keep: (order, former) => keepTicked(linesOf(order), former),
  },
}
