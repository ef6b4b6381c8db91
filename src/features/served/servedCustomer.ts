import { showModal } from '@/platform/dialogs'
import { useStillHere } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { tellCustomer } from '@/services/replyReactions'
import { refused, request } from '@/services/request'
import { changeCustomer, currentLogin, servedCustomer } from '@/services/session'
import { boundCustomer } from './contract'

type Customer = { username: string; nickname: string }

const nobody: Customer = { username: '', nickname: '' }

/** Everything that the app has shown or kept for the former customer goes, but for what was typed. */
export async function serve(customer: Customer = nobody) {
  changeCustomer(customer)
  const app = useAppState()
  const login = currentLogin()
  await app.followLogin()
  if (!app.cartNumber || login !== currentLogin()) return
  const ifStillHere = useStillHere()
  const wantsCart = await showModal({
    title: '已切换客户',
    content: '购物车中还有切换前加入的商品，下单前请核对',
    cancelText: '知道了',
    confirmText: '去购物车',
  })
  if (wantsCart) ifStillHere(() => redirectTo('/pages/goods/cart/cart'))
}

/**
 * Asks whom the salesman orders for. The shop may have changed that, too, or he himself on another phone: then he is told.
 */
export async function requestCustomer() {
  const login = currentLogin()
  const reply = await request(boundCustomer)
  const customer = reply.data?.cusMember
  if (reply.code === 0 && login === currentLogin()) {
    const { username, nickname } = customer ?? nobody
    const former = servedCustomer.get()
    if (former?.username === username || !former) servedCustomer.set({ username, nickname })
    else {
      void serve(customer)
      tellCustomer()
    }
  }
  return { ...reply, data: customer ?? null }
}

/**
 * Whether what a salesman sends now counts for the customer whom he sees: the shop takes it for the one whom it has bound.
 * If not, he has been told.
 */
export async function isSameCustomer() {
  // Others than salesmen have none.
  if (!servedCustomer.get()) return true
  const login = currentLogin()
  const reply = await requestCustomer()
  if (refused(reply, reply.code !== 0)) return false
  return login === currentLogin()
}
