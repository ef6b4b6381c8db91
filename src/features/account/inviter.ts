import { lead, useScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'

/** Only the digits that an id begins with count; without any, or with 0, it names nobody. */
const idIn = (text = '') => /^0*([1-9]\d*)/.exec(text)?.[1]

/** Who invited this visitor: a salesman, or another customer. Only one of them is stored. */
export const invitingSalesman = stored('invite_id', '')
export const invitingCustomer = stored('source_member', '')

/**
 * Stores the inviter in the `scene` of a QR code: "salesman_id-15" for a salesman, "m-15" for a customer. The latest
 * invitation counts.
 */
export function keepInviter(scene: string) {
  const id = idIn(scene.split('-')[1])
  if (!id) return
  const [inviter, other] = scene.includes('salesman_id')
    ? [invitingSalesman, invitingCustomer]
    : [invitingCustomer, invitingSalesman]
  inviter.set(id)
  other.remove()
}

/** Stores who shared a link, from the `source_member` in its address. He doesn't take a customer from his salesman. */
export function keepSharer(source_member: string | undefined) {
  const id = idIn(source_member)
  if (id && !invitingSalesman.get()) invitingCustomer.set(id)
}

/**
 * For the login and the registration, where the inviter counts: keeps the one whom their address names, and names him there, as
 * who goes on in another browser only takes the address along.
 */
export function useInviter() {
  const { query, isAgain } = useScreen()
  // After a reload a later invitation may have come, in another tab.
  if (!isAgain || !(invitingSalesman.get() ?? invitingCustomer.get())) {
    if (query.scene) keepInviter(query.scene)
    keepSharer(query.source_member)
  }
  const [salesman, customer] = [invitingSalesman.get(), invitingCustomer.get()]
  if (salesman) query.scene = `salesman_id-${salesman}`
  else if (customer) query.source_member = customer
  lead()
}

/** The inviting customer as a field for login and registration. */
export const sourceMember = () => ({ source_member: invitingCustomer.get() })
