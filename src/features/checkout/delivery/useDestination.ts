import { watch, type Ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { whenInForeground } from '@/platform/foreground'
import { isOnTop, topScreen, useScreen } from '@/platform/screens'
import type { Route } from '@/services/routeTable'
import type { Choices } from '../choices'
import { isDelivered, type CheckoutKind, type Proposal } from '../kind'
import { isPickup } from './delivery'

/** Where the customer changes it himself. */
const choosers: readonly Route[] = [
  '/otherpages/member/address/address',
  '/otherpages/member/address_edit/address_edit',
  '/otherpages/index/storelist/storelist',
]

/**
 * Where an order goes, as its customer sees it. Somebody else may order for the same pharmacy and choose another address, or a
 * store may close: he is told of what he hasn't chosen.
 */
export function useDestination<Terms extends object>(
  kind: CheckoutKind<Terms>,
  proposal: Readonly<Ref<Proposal<Terms> | undefined>>,
  choices: Readonly<Ref<Choices>>,
  isSubmitting: Readonly<Ref<boolean>>,
) {
  const screen = useScreen()
  /** What he has seen or chosen; absent until the shop has calculated the order with it. */
  let known: string | undefined

  function present() {
    if (!proposal.value || !isDelivered(kind, proposal.value)) return ''
    const { delivery_type, store_id } = choices.value.delivery
    const { member_address: place } = proposal.value
    // The same place has an entry of its own for each way of delivery.
    const address = place && [place.name, place.mobile, place.full_address, place.address]
    return JSON.stringify([delivery_type, isPickup({ name: delivery_type }) ? store_id : address])
  }

  /** He chooses another one. */
  function forget() {
    known = undefined
  }
  watch(topScreen, ({ path }) => {
    if (choosers.some((route) => route === path)) forget()
  })

  /** Tells him that the order has changed, which he sees from now on. Returns false, as he has to submit it again. */
  function tellChange() {
    known = present()
    whenInForeground(() => showToast({ title: '订单有变化，请核对后重新提交' }))
    return false
  }

  return {
    present,
    /** What he submits. */
    submitted: () => known ?? present(),
    forget,
    tellChange,
    /** The shop has calculated the order with the present one. What he has submitted is compared before it is made. */
    learn() {
      if (!isOnTop(screen)) return
      if (known === undefined) known = present()
      else if (known !== present() && !isSubmitting.value) tellChange()
    },
  }
}
