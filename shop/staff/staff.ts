import type { Member } from '../account/members.ts'
import { seedPositions, type Position } from './positions.ts'

/** Writes the invoices of all customers. */
const clerk = { employeename: '沈佳', employee_mobile: '13800000020' }

/** Salesmen have a number of their own in the workbench. Registrations and invitations know them as members. */
export const salesmanIdOf = ({ member_id }: Member) => 900 + member_id

/** Salesmen who have just registered begin without a team. */
const newcomer: Position = { level: 3 }

export function createStaff(members: readonly Member[]) {
  /** The ids of salesmen, with the id of the customer whom each is serving. */
  const bindings = new Map([[15, 101]])
  /** The ids of salesmen who redeem the codes with which customers collect goods and use services. */
  const verifiers = new Set([15])
  const positions = seedPositions()

  const customerOf = (salesman: Member) =>
    members.find(({ member_id }) => member_id === bindings.get(salesman.member_id))
  const positionOf = ({ member_id }: Member) => positions.get(member_id) ?? newcomer
  const superiorOf = (salesman: Member) =>
    members.find(({ member_id }) => member_id === positionOf(salesman).superior)

  /** The salesmen who report directly to this one. */
  const teamOf = (salesman: Member) =>
    members.filter((other) => other.role === 'salesman' && superiorOf(other) === salesman)
  const withTeam = (salesman: Member): Member[] => [salesman, ...teamOf(salesman).flatMap(withTeam)]

  return {
    clerk,
    bindings,
    isVerifier: ({ member_id }: Member) => verifiers.has(member_id),
    customerOf,
    /** Whose prices and rights apply: those of the customer whom a salesman is serving, or the member's own. */
    buyerFor: (member: Member) => customerOf(member) ?? member,

    positionOf,
    superiorOf,
    teamOf,
    /**
     * Whose work a member of staff may see. Salesmen see their own and that of all salesmen below them, with their
     * customers. The national agent sees everybody, including customers without a salesman. A customer sees nobody.
     * `won` are the customers whom these salesmen have won, including those who have left since.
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
