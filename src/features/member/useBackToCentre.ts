import { onBackPress } from '@/platform/screens'
import { leaveTo } from '@/services/navigation'

/** On screens about what a customer has, the phone's back key leads to the customer centre. */
export const useBackToCentre = () =>
  onBackPress(() => {
    leaveTo('/pages/member/index/index')
    return true
  })
