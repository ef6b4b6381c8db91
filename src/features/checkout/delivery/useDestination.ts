import { watch, type Ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { whenInForeground } from '@/platform/foreground'
import { isOnTop, topScreen, useScreen } from '@/platform/screens'
import type { Route } from '@/services/routeTable'
import type { Choices } from '../choices'
import { isDelivered, type CheckoutKind, type Proposal } from '../kind'
import { isPickup } from './delivery'

/** The screens where the customer changes the destination. */
const choosers: readonly Route[] = [
  '/otherpages/member/address/address',
  '/otherpages/member/address_edit/address_edit',
  '/otherpages/index/storelist/storelist',
]

/**
 * Where an order goes, as the customer sees it. Somebody else who orders for the same pharmacy may choose a different address, or
 * a store may close. The customer is told about such changes, but not about the customer's own choices.
 */
export function useDestination<Terms extends object>(
  kind: CheckoutKind<Terms>,
  proposal: Readonly<Ref<Proposal<Terms> | undefined>>,
  choices: Readonly<Ref<Choices>>,
  isSubmitting: Readonly<Ref<boolean>>,
) {
  const screen = useScreen()
  /** The destination that the customer has seen or chosen; absent until the shop has calculated the order with it. */
  let known: string | undefined

  function present() {
    if (!proposal.value || !isDelivered(kind, proposal.value)) return ''
    const { delivery_type, store_id } = choices.value.delivery
    const { member_address: place } = proposal.value
    // Compares texts, as the same place has a separate entry in the address book for each way of delivery.
    const address = place && [place.name, place.mobile, place.full_address, place.address]
    return JSON.stringify([delivery_type, isPickup({ name: delivery_type }) ? store_id : address])
  }

  /** Forgets the known destination while the customer chooses a new one, so that this isn't reported as a change. */
  function forget() {
    known = undefined
  }
  watch(topScreen, ({ path }) => {
    if (choosers.some((route) => route === path)) forget()
  })

  /** Tells the customer that the order on the screen has changed. Returns false, as the order has to be submitted again. */
  function tellChange() {
    known = present()
    whenInForeground(() => showToast({ title: '订单有变化，请核对后重新提交' }))
    return false
  }

  return {
    present,
    /** The destination that the customer has in mind when submitting the order. */
    submitted: () => known ?? present(),
    forget,
    tellChange,
    /**
     * Remembers the calculated destination, or reports that it has changed. It reports nothing during a submission, because the
     * order is compared before it is created.
     */
    learn() {
      if (!isOnTop(screen)) return
      if (known === undefined) known = present()
      else if (known !== present() && !isSubmitting.value) tellChange()
    },
  }
}
