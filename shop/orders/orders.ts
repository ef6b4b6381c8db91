import { noOrders, type OrderCounts } from '../../src/features/member/contract.ts'
import type { Member } from '../account/members.ts'

const counts: Partial<Record<number, OrderCounts>> = {
  101: { waitpay: 1, waitsend: 3, waitconfirm: 12, waitrate: 128, refunding: 1 },
}

export const createOrders = () => ({
  countsOf: ({ member_id }: Member) => counts[member_id] ?? noOrders,
})
