import { ordinaryOrder, type OrderPaymentData } from '@/features/checkout/contract'
import type { CheckoutKind } from '@/features/checkout/useProposal'
import { periodsOf } from '@/features/member/levels/periods'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { freeGoodsMap, freeGoodsMoney } from './exchangeGoods'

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

const linesOf = (order: OrderPaymentData) => order.shop_goods_list.goods_list

/** An order of goods at their usual terms. */
export const ordinaryCheckout: CheckoutKind = {
  seed: orderSeeds.orderCreateData,
  endpoints: ordinaryOrder,
  defaults: (order) => ({
    receipt_type: receiptsOf(order)[0]?.value ?? 1,
    is_open_card: undefined,
    member_card_unit: cardChargeType(order)[0]?.key,
  }),
  added: {
    money: (order) => freeGoodsMoney(linesOf(order)),
    fields: (order) => ({ freeGoodsMap: freeGoodsMap(linesOf(order)) }),
  },
}
