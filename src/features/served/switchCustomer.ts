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
 * The salesman orders for this customer from now on, or for nobody. The screen is covered until that is done, so that nothing
 * more is ordered for the former customer. If an order is on its way from another tab, this waits for its answer: the order
 * would otherwise go to the new customer.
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
