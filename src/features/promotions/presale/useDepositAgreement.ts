import { ref } from 'vue'
import type { OrderTerms, Proposal } from '@/features/checkout/kind'
import { showToast } from '@/platform/dialogs'
import { openPopup } from '@/ui/popups/openPopup'
import type { presaleOrder } from './contract'

/** If the deposit isn't paid back, the customer has to agree to that before paying. */
export function useDepositAgreement() {
  /** The switch on the checkout. */
  const isAgreed = ref(true)

  async function agree(proposal: Proposal<OrderTerms<typeof presaleOrder>>, verify: () => boolean) {
    if (!proposal.promotion_presale_info.is_deposit_back) return true
    if (isAgreed.value) return Boolean(await openPopup(() => import('./DepositPrompt.vue'), { verify }))
    showToast({ title: '预售商品定金不支持退款，请确定同意定金不退款协议。' })
    return false
  }

  return { isAgreed, agree }
}
