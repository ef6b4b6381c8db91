import { useTemplateRef } from 'vue'
import { openAddressBook } from '@/features/address/addressBook'
import { showModal, showToast } from '@/platform/dialogs'
import { useStillHere } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'
import { errorOf } from './contract'
import { deliveryFault } from './delivery/deliveryFault'
import { useInvoice } from './invoice/useInvoice'
import type { CheckoutKind } from './kind'
import type QxForm from './orderForm/qx-form.vue'
import type { useProposal } from './useProposal'

/**
 * Checks an order, collects what is sent for it, and explains why the shop refuses it. The screen's order form needs the template
 * reference "form".
 */
export function useSubmission<Terms extends object>(
  kind: CheckoutKind<Terms>,
  purchase: ReturnType<typeof useProposal<Terms>>,
) {
  const { proposal, choices, current, hours, fields } = purchase
  const ifStillHere = useStillHere()
  const form = useTemplateRef<InstanceType<typeof QxForm>>('form')
  const invoice = useInvoice(kind, purchase)

  function selectAddress() {
    const isLocal = choices.value.delivery.delivery_type === 'local'
    // If this checkout stayed open below, it would offer the same purchase again.
    if (kind.delivery?.goesOnAt) leaveTo(kind.delivery.goesOnAt)
    return openAddressBook(purchase.proposesAddress() ? undefined : isLocal)
  }

  function verify() {
    if (!proposal.value || kind.delivery?.isNeeded?.(proposal.value) === false) return Boolean(proposal.value)
    const fault = deliveryFault(proposal.value, current(), hours.value, kind.delivery)
    if (fault) showToast({ title: fault })
    return !fault && invoice.invoiceVerify()
  }

  /** Everything that is sent for the order. Absent while the order form is incomplete: then the customer sees what is missing. */
  function submission() {
    const system_form = kind.hasForm ? proposal.value?.system_form : undefined
    const answers = system_form && form.value?.verify()
    if (answers === false || !proposal.value) return undefined
    const form_data = system_form && answers && { form_id: system_form.id, form_data: answers }
    return { ...fields(), ...kind.fields?.(proposal.value, choices.value), form_data }
  }

  /** Tells the customer why there is no order. Some problems can be solved in the address book. */
  async function explain({ message, data }: { message: string; data: unknown }) {
    if (![10, 12].includes(errorOf(data))) return showToast({ title: message })
    const agreed = await showModal({ title: '订单未创建', content: message, confirmText: '去设置' })
    if (agreed) ifStillHere(selectAddress)
  }

  return { invoice, selectAddress, verify, submission, explain }
}
