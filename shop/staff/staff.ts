import type { Member } from '../account/members.ts'

/** Writes the invoices of all customers. */
const clerk = { employeename: '沈佳', employee_mobile: '13800000020' }

export function createStaff(members: readonly Member[]) {
  /** Salesman id to the id of the customer he orders for. */
  const bindings = new Map([[15, 101]])
  /** Redeem the codes with which customers collect goods and use services. */
  const verifiers = new Set([15])
  const customerOf = (salesman: Member) =>
    members.find(({ member_id }) => member_id === bindings.get(salesman.member_id))
  return {
    clerk,
    bindings,
    isVerifier: ({ member_id }: Member) => verifiers.has(member_id),
    customerOf,
    /** Whose prices and rights count for a cart: those of the customer that a salesman orders for. */
    buyerFor: (member: Member) => customerOf(member) ?? member,
  }
}
