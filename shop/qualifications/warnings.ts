/*
 * Turns certificates into the warnings that a member sees, and counts them by state. A salesman
 * gets a list put together from several customers; other roles get the list for their own
 * certificates. The numbers given by stateOf are the link between the parts: isAudit sorts by them
 * and countStates names them, so a new state must be added in each place it concerns.
 */
import type { QualificationCounts, QualificationWarning } from '../../src/features/member/contract.ts'
import type { Member } from '../account/members.ts'
import type { ShopState } from '../state.ts'
import { daysLeft, type CertificateRecord } from './certificates.ts'
import { qualificationConfig } from './seed.ts'

/**
 * The limit is included: 60 days left gives a warning, 61 doesn't.
 */
const noticeDays = 60

/** The warning state of a certificate; absent when it is in order. */
function stateOf(record?: CertificateRecord) {
  if (!record) return { show_state: 10, state_text: '' }
  // The audit result is looked at before the date, so a waiting or rejected certificate isn't
  // reported as expired.
  if (record.status === 0) return { show_state: 20, state_text: '' }
  if (record.status === -1) return { show_state: 40, state_text: '' }
  // Rounded up, so a last day with 0.2 days left reads as 1 day instead of 0, which would count as
  // expired.
  const days = Math.ceil(daysLeft(record))
  if (days <= 0) return { show_state: 60, state_text: '' }
  return days <= noticeDays ? { show_state: 50, state_text: `还有${days}天到期` } : undefined
}

/** Warnings for a customer: about all required certificates, and about the optional ones already uploaded. */
function warningsFor(shop: ShopState, customer: Member): QualificationWarning[] {
  const records = shop.qualifications.of(customer)
  return qualificationConfig.flatMap(({ identify, name, is_must }) => {
    // If a customer has several records of one kind, the first one decides.
    const record = records.find((other) => other.identify === identify)
    // A missing optional certificate stops here; stateOf would report it as state 10, like a
    // missing required one.
    const state = record || is_must ? stateOf(record) : undefined
    return state ? [{ name, ...state }] : []
  })
}

/**
 * State 20 is waiting for audit, 40 is rejected.
 */
const isAudit = ({ show_state }: QualificationWarning) => show_state === 20 || show_state === 40

/** Warnings for a salesman: those of the customer being served, and the audits of all the salesman's customers. */
function warningsForSalesman(shop: ShopState, salesman: Member): QualificationWarning[] {
  const bound = shop.staff.customerOf(salesman)
  const own = shop.members.filter(({ parent_id }) => parent_id === salesman.member_id)
  // The nickname goes in front because this list mixes customers.
  const audits = own.flatMap((customer) =>
    warningsFor(shop, customer)
      .filter(isAudit)
      .map((warning) => ({ ...warning, name: `${customer.nickname} ${warning.name}` })),
  )
  // Audits are left out for the customer being served, since they would appear twice when that
  // customer is also one of the salesman's own.
  return [...(bound ? warningsFor(shop, bound).filter((warning) => !isAudit(warning)) : []), ...audits]
}

/**
 * The Record type demands a state for each count, so a count added to the contract won't compile
 * until it has one.
 */
const countStates: Record<keyof QualificationCounts, number> = {
  wait: 10,
  wait_audit: 20,
  audit_refuse: 40,
  soon_expire: 50,
  expire: 60,
}

export function warningsOf(shop: ShopState, member: Member) {
  const qualifications =
    member.role === 'salesman' ? warningsForSalesman(shop, member) : warningsFor(shop, member)
  // Counts the same list that is returned. As stateOf gives no state outside countStates, the five
  // counts add up to the length of the list.
  const count = (name: keyof QualificationCounts) =>
    qualifications.filter(({ show_state }) => show_state === countStates[name]).length
  return {
    qualifications,
    stat: {
      wait: count('wait'),
      wait_audit: count('wait_audit'),
      soon_expire: count('soon_expire'),
      expire: count('expire'),
      audit_refuse: count('audit_refuse'),
    },
  }
}
