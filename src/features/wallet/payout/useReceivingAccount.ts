import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { defaultBankAccount } from './contract'

/**
 * The account that the user's money goes to: his default one, loaded again whenever the screen shows. `data.account` is
 * absent when there is none.
 */
export const useReceivingAccount = () =>
  useLoad(
    async () => {
      const reply = await request(defaultBankAccount)
      return { ...reply, data: { account: reply.data } }
    },
    // Who has none may be refused.
    { membersOnly: true, succeeded: ({ answered }) => answered },
  )
