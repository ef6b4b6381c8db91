import type { Order, OrderStatus } from './order.ts'

/** When the order came into a state; 0 if it never did. */
export const timeOf = ({ events }: Order, status: OrderStatus) =>
  events.findLast((event) => event.status === status)?.time ?? 0
