import { watch } from 'vue'
import { logInFirst } from '@/features/account/openLogin'
import { addressBack } from '@/features/address/addressBook'
import { identifyMember } from '@/features/member/memberRecord'
import { payFlag } from '@/features/payment/paySource'
import { showToast } from '@/platform/dialogs'
import { whenInForeground } from '@/platform/foreground'
import { onShow, useScreen, useStillHere } from '@/platform/screens'
import { keptByScreen } from '@/services/kept'
import { leaveTo } from '@/services/navigation'
import { entryRoute } from '@/services/routeTable'
import { currentCustomer, isLoggedIn } from '@/services/session'
import type { CheckoutKind } from './kind'

/**
 * What is to be ordered, as the previous screen has stored it. This screen keeps its own copy, because other goods may be stored
 * for a new checkout meanwhile, even in another tab. If there is nothing to order, the customer is led to the home screen, unless
 * a message about the last order may still come.
 */
export function useOrderSeed(
  { seed, missing = '未获取到创建订单所需数据！' }: Pick<CheckoutKind, 'seed' | 'missing'>,
  hasLast: () => boolean,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const kept = keptByScreen<object>('orderSeed', {})
  const own = kept.get() ?? (screen.isAgain ? undefined : seed.get())
  const keep = () => own && kept.set(own)
  keep()
  // Kept again once the phone knows the member: only then does it know for which customer a salesman orders.
  void identifyMember().then(keep)
  // When a salesman's customer changes, the copy is saved again for the new customer, once the app is in front.
  watch(currentCustomer, () => whenInForeground(keep))

  onShow(() => {
    addressBack.remove()
    if (!isLoggedIn()) return logInFirst(screen)
    if (own || hasLast()) return
    if (payFlag.get() === 1) return payFlag.remove()
    showToast({ title: missing })
    ifStillHere(() => leaveTo(entryRoute), 1500)
  })
  return own
}
