import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { boundCustomer } from '@/features/member/contract'
import { showModal, showToast, whileCovered } from '@/platform/dialogs'
import { useLeadOn } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { changeCustomer, currentLogin } from '@/services/session'
import { changeMember, type ServedCustomer } from './agentContract'

/** The account of the customer that the salesman orders for; empty for none, absent until the shop has told. */
const served = stored('servedCustomer', '')

/** Everything that the app has shown or kept for the former customer goes. */
async function serve(username: string) {
  changeCustomer(() => {
    served.set(username)
    Object.values(orderSeeds).forEach((seed) => seed.remove())
  })
  const app = useAppState()
  const login = currentLogin()
  await app.followLogin()
  if (!app.cartNumber || login !== currentLogin()) return
  const leadOn = useLeadOn()
  const wantsCart = await showModal({
    title: '已切换客户',
    content: '购物车中还有切换前加入的商品，下单前请核对',
    cancelText: '知道了',
    confirmText: '去购物车',
  })
  if (wantsCart) leadOn(() => redirectTo('/pages/goods/cart/cart'))
}

/** Asks whom the salesman orders for. The shop may have changed that, too, or he himself on another phone. */
export async function requestCustomer() {
  const login = currentLogin()
  const reply = await request(boundCustomer)
  const customer = reply.data?.cusMember
  if (reply.code === 0 && login === currentLogin()) {
    const known = served.get()
    const username = customer?.username ?? ''
    if (known === undefined) served.set(username)
    else if (known !== username) void serve(username)
  }
  return { ...reply, data: customer ?? null }
}

/**
 * Whether what a salesman sends now counts for the customer whom he sees: the shop takes it for the one whom it has bound.
 * If not, he is told.
 */
export async function isSameCustomer() {
  // Others than salesmen have none.
  if (served.get() === undefined) return true
  const login = currentLogin()
  const reply = await requestCustomer()
  if (refused(reply, reply.code !== 0)) return false
  if (login !== currentLogin()) showToast({ title: '客户已切换，请核对后重新提交' })
  return login === currentLogin()
}

const bind = sendOnce(
  ({ member_id }: Pick<ServedCustomer, 'member_id' | 'username'>) => request(changeMember, { member_id }),
  {
    ask: () => request(boundCustomer),
    isDone: (state, { username }) => (state?.cusMember?.username ?? '') === username,
  },
)

/**
 * The salesman orders for this customer from now on, or for nobody. He waits for it, or he would go on ordering for the
 * former one.
 */
export async function switchCustomer(customer?: ServedCustomer) {
  const { member_id, username } = customer ?? { member_id: 0, username: '' }
  const login = currentLogin()
  const reply = await whileCovered('切换中', () => bind({ member_id, username }))
  if (reply.code === 0 && login === currentLogin()) void serve(username)
  return reply
}
