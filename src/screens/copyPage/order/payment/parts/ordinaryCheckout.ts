import { ordinaryOrder, type OrderPaymentData } from '@/features/checkout/contract'
import type { CheckoutKind } from '@/features/checkout/kind'
import { periodsOf } from '@/features/member/levels/periods'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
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
  missing: '未获取到创建订单所需数据！',
  hasForm: true,
  defaults: (order, chosen) => ({
    receipt_type: firstOf(receiptsOf(order), ({ value }) => value === chosen.receipt_type)?.value ?? 1,
    is_open_card: order.recommend_member_card && chosen.is_open_card,
    member_card_unit: firstOf(cardChargeType(order), ({ key }) => key === chosen.member_card_unit)?.key,
  }),
  added: {
    money: (order) => freeGoodsMoney(linesOf(order)),
    fields: (order) => ({ freeGoodsMap: freeGoodsMap(linesOf(order)) }),
    keep: (order, former) => keepTicked(linesOf(order), former),
  },
}
