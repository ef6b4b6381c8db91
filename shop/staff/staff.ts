import type { Member } from '../account/members.ts'
import { seedPositions, type Position } from './positions.ts'

/** Writes the invoices of all customers. */
const clerk = { employeename: '沈佳', employee_mobile: '13800000020' }

/** Whoever registers as a salesman begins without a team. */
const newcomer: Position = { level: 3 }

export function createStaff(members: readonly Member[]) {
  /** Salesman id to the id of the customer he orders for. */
  const bindings = new Map([[15, 101]])
  /** Redeem the codes with which customers collect goods and use services. */
  const verifiers = new Set([15])
  const positions = seedPositions()

  const customerOf = (salesman: Member) =>
    members.find(({ member_id }) => member_id === bindings.get(salesman.member_id))
  const positionOf = ({ member_id }: Member) => positions.get(member_id) ?? newcomer
  const superiorOf = (salesman: Member) =>
    members.find(({ member_id }) => member_id === positionOf(salesman).superior)

  /** The salesmen whom he leads himself. */
  const teamOf = (salesman: Member) =>
    members.filter((other) => other.role === 'salesman' && superiorOf(other) === salesman)
  const withTeam = (salesman: Member): Member[] => [salesman, ...teamOf(salesman).flatMap(withTeam)]

  return {
    clerk,
    bindings,
    isVerifier: ({ member_id }: Member) => verifiers.has(member_id),
    customerOf,
    /** Whose prices and rights count for a cart: those of the customer that a salesman orders for. */
    buyerFor: (member: Member) => customerOf(member) ?? member,

    positionOf,
    superiorOf,
    teamOf,
    /**
     * Whose work a member of staff sees: his own and that of all salesmen below him, with their customers. The national
     * agent sees everybody, also customers without a salesman. A customer sees nobody. `won` are the customers that they
     * have begun with, also those who have left since.
     */
    visibleTo(staff: Member): Record<'salesmen' | 'customers' | 'won', Member[]> {
      const customers = members.filter(({ role }) => role === 'customer')
      if (staff.role === 'agent') {
        return { salesmen: members.filter(({ role }) => role === 'salesman'), customers, won: customers }
      }
      const salesmen = staff.role === 'salesman' ? withTeam(staff) : []
      const isTheirs = (id?: number) => salesmen.some(({ member_id }) => member_id === id)
      return {
        salesmen,
        customers: customers.filter(({ parent_id }) => isTheirs(parent_id)),
        won: customers.filter(({ parent_id, former }) => isTheirs(former?.parent_id ?? parent_id)),
      }
    },
  }
}
