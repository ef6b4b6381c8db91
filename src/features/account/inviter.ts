import { stored } from '@/platform/storage'

/** Who invited this visitor: a salesman, or another customer. Only one of them is stored. */
export const invitingSalesman = stored('invite_id', '')
export const invitingCustomer = stored('source_member', '')

/**
 * Stores the inviter in the `scene` of a QR code: "salesman_id-15" for a salesman, "m-15" for a customer. The latest
 * invitation counts.
 */
export function keepInviter(scene: string) {
  const [, id] = scene.split('-')
  if (!id) return
  const [inviter, other] = scene.includes('salesman_id')
    ? [invitingSalesman, invitingCustomer]
    : [invitingCustomer, invitingSalesman]
  inviter.set(id)
  other.remove()
}

/** Stores who shared a link, from the `source_member` in its address. He doesn't take a customer from his salesman. */
export function keepSharer(source_member: string | undefined) {
  if (source_member && !invitingSalesman.get()) invitingCustomer.set(source_member)
}

/** The inviting customer as a field for login and registration. */
export const sourceMember = () => ({ source_member: invitingCustomer.get() || undefined })
