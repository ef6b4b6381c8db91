import type { Load } from '@/ui/states/useLoad'
import type { Order, OrderAction, orderDetail, OrderGoods } from '../contract'
import type { TimedOrder } from '../orderRules'
import type { useOrderOperations } from '../useOrderOperations'
import { verificationOf } from './virtualGoods'

/** Whether the refund of a line can be asked for, and whether there is one to look at. */
interface Refund {
  apply: boolean
  view: boolean
}

type Operations = ReturnType<typeof useOrderOperations>

/** How the details of an order depend on the way in which the customer gets it. */
export interface DetailKind {
  /** For somebody else's order: the endpoint that has it, the buttons while it is unpaid, and what they do. */
  foreign?: {
    endpoint: typeof orderDetail
    buttons: OrderAction[]
    useOperations: (load: Load<TimedOrder>) => Pick<Operations, 'run' | 'busy'> & Partial<Operations>
  }
  /** The status in which a presale shows when it will be shipped. */
  presaleStatus?: number
  /** Shows how long an unpaid order can still be paid. */
  countsDown?: boolean
  /** The goods are shown with their attributes. */
  attributes?: boolean
  /** There is a delivery, which has a price. */
  isDelivered: boolean
  /** Shows the invoice, and the clerk who writes it. */
  invoice?: boolean
  clerk?: boolean
  refund: (order: Order, line: OrderGoods) => Refund
}

const wasRefunded = ({ refund_status }: OrderGoods) => refund_status !== 0 && refund_status !== -1

/** A refunded line may have units left. If it has none, the shop refuses. */
const canBeRefunded = (line: OrderGoods) => !wasRefunded(line) || line.refund_status === 3

/** For the kinds of orders where the shop says whether there can be refunds. */
export const enabledRefund: DetailKind['refund'] = ({ is_enable_refund }, line) => ({
  apply: is_enable_refund && !wasRefunded(line),
  view: wasRefunded(line),
})

export const express: DetailKind = {
  presaleStatus: 1,
  attributes: true,
  isDelivered: true,
  invoice: true,
  clerk: true,
  refund: ({ pay_type, order_status }, line) => ({
    apply: pay_type !== 'POINT' && [1, 3, 10].includes(order_status) && canBeRefunded(line),
    view: pay_type !== 'POINT' && wasRefunded(line),
  }),
}

export const localDelivery: DetailKind = { isDelivered: true, refund: enabledRefund }

export const pickup: DetailKind = { presaleStatus: 2, isDelivered: true, refund: enabledRefund }

export const virtual: DetailKind = {
  countsDown: true,
  isDelivered: false,
  invoice: true,
  refund: (order) => {
    const { is_veirfy } = verificationOf(order)
    return { apply: is_veirfy === 0, view: is_veirfy === 2 }
  },
}
