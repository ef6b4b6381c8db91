import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { defaultBankAccount } from './contract'

/**
 * The user's default account, which payouts go to. Loads again whenever the screen shows. `data.account` is absent when there is
 * none.
 */
export const useReceivingAccount = () =>
  useLoad(
    async () => {
      const reply = await request(defaultBankAccount)
      return { ...reply, data: { account: reply.data } }
    },
    // The shop may refuse a user without an account.
    { membersOnly: true, succeeded: ({ answered }) => answered },
  )
