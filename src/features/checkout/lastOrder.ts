import { useDoubt } from '@/features/member/useDoubt'
import { payInfo } from '@/features/payment/contract'
import { readAs } from '@/platform/json'
import { request } from '@/services/request'
import { orderCreation } from './contract'

export type LastOrder = typeof noLastOrder
export const noLastOrder = {
  /** The checkout that it comes from. */
  screen: '',
  /** The shop's endpoint that makes it. */
  path: '',
  /** Missing until the shop has answered. */
  out_trade_no: '',
  /** Something of it is paid in the app. */
  hasToPay: false,
  /** Where it leads instead, if it is settled elsewhere. */
  route: '',
  /** Where it stands. */
  list: '',
  /** The customer knows of it outside of its checkout. */
  isTold: false,
}

/** The reason for which the shop refuses an order; 0 when there is no special one. */
export const errorOf = (data: unknown) => readAs(data, { error_code: 0 }).error_code

export const tradeNumberIn = (data: unknown) => readAs(data, '')

/** Who has paid an order since, such as from his orders, knows of it. */
async function isPaidSince({ hasToPay, out_trade_no }: LastOrder) {
  return hasToPay && Boolean((await request(payInfo, { out_trade_no })).data?.pay_status)
}

/**
 * Asks what became of an order. Without any goods the shop can't create one, and says so with a reason. Any other refusal,
 * such as that of a busy shop, tells nothing, and neither does a success without a trade number.
 */
export async function findOrder(order: LastOrder): Promise<LastOrder | false | undefined> {
  if (order.out_trade_no) return { ...order, isTold: order.isTold || (await isPaidSince(order)) }
  const { code, data } = await request(orderCreation(order.path), { order_key: order.screen })
  const out_trade_no = code >= 0 ? tradeNumberIn(data) : ''
  if (out_trade_no) return { ...order, out_trade_no }
  return code < 0 && errorOf(data) ? false : undefined
}

/**
 * The last order that a member has asked for, until he has seen how it goes on. The browser may have to load its checkout
 * anew, because he has paid in another app, and his login may end before.
 */
export const useLastOrder = () =>
  useDoubt(
    { kind: 'order', about: noLastOrder, ask: findOrder },
    { name: '上一笔订单', records: ({ list }) => list },
  )
