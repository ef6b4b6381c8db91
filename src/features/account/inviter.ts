import { lead, useScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'

/** An id is the digits that the text begins with. Without any, or with 0, there is no inviter. */
const idIn = (text = '') => /^0*([1-9]\d*)/.exec(text)?.[1]

/** The salesman or the customer who invited this visitor. Only one of them is stored. */
export const invitingSalesman = stored('invite_id', '')
export const invitingCustomer = stored('source_member', '')

/**
 * Stores the inviter in the `scene` of a QR code: "salesman_id-15" for a salesman, "m-15" for a customer. A later invitation
 * replaces an earlier one.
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

/**
 * Stores the customer who shared a link, from the `source_member` in its address, unless a salesman has invited this visitor.
 */
export function keepSharer(source_member: string | undefined) {
  const id = idIn(source_member)
  if (id && !invitingSalesman.get()) invitingCustomer.set(id)
}

/**
 * For the login and the registration, which send the inviter to the shop. Stores the inviter from the screen's address. Then
 * puts the stored one into the address, because that is all a visitor takes along to a different browser.
 */
export function useInviter() {
  const { query, isAgain } = useScreen()
  // After a reload, the stored inviter may be newer than the address, from an invitation in a different tab.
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
