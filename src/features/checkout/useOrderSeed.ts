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
 * What is to be ordered, as the screen before has stored it. It is kept with this one, because another checkout, also in
 * another tab, may store its own meanwhile. Whoever has nothing to order is led on, unless he is about to hear of his last order.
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
  // Until then it isn't known for whom a salesman orders.
  void identifyMember().then(keep)
  // A salesman sees it for his next customer, as soon as he has read of him.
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
