import { onBackPress } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'

/** On screens about what a customer has, the way back leads to the customer centre. */
export const useBackToCentre = () =>
  onBackPress(() => {
    leaveTo('/pages/member/index/index')
    return true
  })
