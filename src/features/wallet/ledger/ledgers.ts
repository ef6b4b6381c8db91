import { orderDetail } from '@/features/orders/contract'
import { detailRoute } from '@/features/orders/orderRules'
import { pointOrderInfo } from '@/features/orders/pointContract'
import { pointDetailLink } from '@/features/orders/pointRules'
import { formatMoney } from '@/services/money'
import { request } from '@/services/request'
import type { AccountRecord } from '../contract'

/** Finds the address of a business record. */
type Lead = (id: number) => string | undefined | Promise<string | undefined>

/** The records of one or more accounts. */
export interface Ledger {
  accounts: readonly ('balance' | 'balance_money' | 'point')[]
  format: (amount: number) => string
  /** Where records lead, by their `from_type`. */
  leads: Partial<Record<string, Lead>>
}

/** If the order can't be loaded, its screen says so. */
const toOrder: Lead = async (order_id) => {
  const { data } = await request(orderDetail, { order_id })
  return `${detailRoute(data)}?order_id=${order_id}`
}

const toExchange: Lead = (order_id) => `/copyPage/order/detail_point/detail_point?order_id=${order_id}`

const toExchangedGoods: Lead = async (order_id) => {
  const { code, data } = await request(pointOrderInfo, { order_id })
  return code < 0 ? undefined : pointDetailLink(data)
}

export const balanceLedger: Ledger = {
  accounts: ['balance', 'balance_money'],
  format: formatMoney,
  leads: { order: toOrder, refund: toOrder },
}

export const pointLedger: Ledger = {
  accounts: ['point'],
  format: (amount) => String(Math.trunc(amount)),
  leads: {
    pointcash: toOrder,
    memberconsume: toOrder,
    refund: toOrder,
    pointexchange: toExchangedGoods,
    pointexchangerefund: toExchange,
  },
}

/** With a plus for what was received. */
export const amountText = ({ format }: Ledger, { account_data }: AccountRecord) =>
  (account_data > 0 ? '+' : '') + format(account_data)

/** Finds the screen behind a record; absent when there is none. */
export function leadOf({ leads }: Ledger, { from_type, type_tag }: AccountRecord) {
  const lead = leads[from_type]
  const id = Number.parseInt(String(type_tag))
  return lead && id > 0 ? () => lead(id) : undefined
}
