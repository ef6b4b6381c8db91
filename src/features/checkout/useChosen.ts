import { onBeforeUnmount, onDeactivated, watch } from 'vue'
import { keptInTab } from '@/platform/storage'
import { currentLogin, storedToken } from '@/services/session'
import type { OrderCreateData } from './contract'

type Choices = Partial<OrderCreateData>

/** Chosen anew after a visit to another screen, because something else may be the best then. */
const reductions = ['coupon', 'is_point', 'is_balance', 'is_open_card', 'member_card_unit'] as const

function withoutReductions(chosen: Choices) {
  const rest = { ...chosen }
  reductions.forEach((name) => Reflect.deleteProperty(rest, name))
  return rest
}

/** What a customer has chosen, and his mobile number, which tells him from others. */
const keptChoices: { mobile: string; chosen: Choices } = { mobile: '', chosen: {} }

/** What the customer has chosen for the order that `key` names. Outlasts a reload, and a login that ends here. */
export function useChosen(key: string) {
  const kept = keptInTab(`orderChoices-${key}`, keptChoices)
  let former = kept.get()
  let chosen = former?.chosen ?? {}

  // Nothing of one user goes into the order of the next.
  watch(currentLogin, () => (chosen = {}))
  onDeactivated(() => (chosen = withoutReductions(chosen)))
  onBeforeUnmount(() => {
    if (storedToken()) kept.remove()
  })

  return {
    /** The choices of the member with this number. After a reload another one may have logged in. */
    of(mobile: string) {
      if (former && former.mobile !== mobile) chosen = {}
      former = undefined
      return chosen
    },
    get: () => chosen,
    add(changes: Choices, mobile = '') {
      chosen = { ...chosen, ...changes }
      if (mobile) kept.set({ mobile, chosen: withoutReductions(chosen) })
    },
  }
}
