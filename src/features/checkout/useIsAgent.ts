import { computed, ref, type Ref } from 'vue'
import { identifyMember, knownMember } from '@/features/member/memberRecord'
import { onShow } from '@/platform/screens'
import type { OrderPaymentData } from './contract'

/** Whether a salesman orders for a customer. Proposals of ordinary orders say so. For all others, the user's own record does. */
export function useIsAgent(proposal: Readonly<Ref<OrderPaymentData | undefined>>) {
  const isSalesman = ref(false)
  onShow(async () => {
    await identifyMember()
    isSalesman.value = knownMember()?.staff_type === 1
  })
  return computed(() => Number(proposal.value?.is_agent ?? isSalesman.value) !== 0)
}
