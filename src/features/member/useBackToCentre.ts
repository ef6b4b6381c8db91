import { onBackPress } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'

/** On screens about what a customer has, the phone's back key leads to the customer centre. */
export const useBackToCentre = () =>
  onBackPress(() => {
    redirectTo('/pages/member/index/index', {}, 'redirectTo')
    return true
  })
