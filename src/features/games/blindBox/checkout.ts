import { ordinaryOrder } from '@/features/checkout/contract'
import type { CheckoutKind } from '@/features/checkout/kind'
import { boxPrizes, prizeOrder, type BlindBoxPrize } from './contract'

/** Sends the prize of a blind box. The ways of delivery are those of an ordinary order for the same goods. */
export const prizeCheckout = (
  { sku_id, is_virtual, blindbox_id }: BlindBoxPrize,
  box: { blindbox_goods_id: string; out_trade_no: string },
): CheckoutKind => ({
  seed: { get: () => ({ sku_id, num: 1 }) },
  endpoints: { payment: ordinaryOrder.payment, calculate: ordinaryOrder.calculate, create: prizeOrder },
  listing: () => ({
    path: boxPrizes.path,
    fields: { blindbox_id, diff: '1' },
    id: 'order_id',
    answer: 'order_id',
    like: { blindbox_goods_id: box.blindbox_goods_id },
  }),
  is_virtual,
  isGift: true,
  withoutCoupon: true,
  bar: { button: '确定' },
  delivery: { needsHours: true },
  payment: { isDue: () => false },
  fields: () => box,
  ordered: { told: '提交成功', leadsTo: (order_id) => `/pages/order/list/list?order_id=${order_id}` },
})
