import { accountInfo } from '@/features/wallet/contract'
import { request, toastIfFailed } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'

/** How many points the customer has. */
export const usePoints = () =>
  useLoad(() => request(accountInfo, { account_type: 'point' }), {
    membersOnly: true,
    refused: toastIfFailed,
  })
