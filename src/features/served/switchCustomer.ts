import { untilAnswered } from '@/features/member/doubts'
import { whileCovered } from '@/platform/dialogs'
import { request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { changeCustomer, currentCustomer, customerKey } from '@/services/session'
import { boundCustomer, changeMember } from './contract'

interface Customer {
  member_id: number
  username: string
  nickname: string
}

const nobody: Customer = { member_id: 0, username: '', nickname: '' }

const bind = sendOnce(({ member_id }: Customer) => request(changeMember, { member_id }), {
  ask: () => request(boundCustomer),
  isDone: (state, customer) => customerKey(state?.cusMember ?? nobody) === customerKey(customer),
})

/**
 * The salesman orders for this customer from now on, or for nobody. He waits for it, or he would go on ordering for the
 * former one. An order that is on its way from another tab comes first: it would go to this customer, too.
 */
export async function switchCustomer(customer = nobody) {
  const user = currentCustomer()
  const reply = await whileCovered('切换中', async () => {
    await untilAnswered('order')
    return bind(customer)
  })
  if (reply.code >= 0 && user === currentCustomer()) changeCustomer(customer)
  return reply
}
