import { showModal } from '@/platform/dialogs'
import { useStillHere, type Screen } from '@/platform/screens'
import { leaveTo, redirectTo } from '@/services/navigation'
import type { OrderPaymentData } from '../contract'

/** Checkouts that are asking at the moment. They may load again meanwhile, and mustn't ask twice. */
const asking = new WeakSet<Screen>()

/** If the shop wants the address to be completed first, lets the customer do so, or leads back to the cart. */
export async function askForAddress(
  { address_perfect, address_perfect_text: title, member_address }: OrderPaymentData,
  screen: Screen,
) {
  if (address_perfect <= 0 || !title || asking.has(screen)) return
  const ifStillHere = useStillHere(screen)
  asking.add(screen)
  const agreed = await showModal({ title })
  asking.delete(screen)
  const completes = agreed && address_perfect !== 1
  ifStillHere(() =>
    completes
      ? redirectTo('/otherpages/member/address_edit/address_edit', { id: member_address?.id })
      : leaveTo('/pages/goods/cart/cart'),
  )
}
