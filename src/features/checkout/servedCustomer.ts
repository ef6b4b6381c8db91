import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { boundCustomer } from '@/features/member/contract'
import { showModal, showToast } from '@/platform/dialogs'
import { useLeadOn } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { changeCustomer, currentLogin } from '@/services/session'

/** The account of the customer that the salesman orders for; empty for none, absent until the shop has told. */
const served = stored('servedCustomer', '')

/** The same as this tab knows it. */
let known = served.get()

/** Whether another tab has switched the customer since this one last knew him. */
export function wasSwitched() {
  const former = known
  known = served.get()
  return former !== undefined && known !== undefined && former !== known
}

/** Everything that the app has shown or kept for the former customer goes. */
export async function serve(username: string) {
  changeCustomer(() => {
    served.set(username)
    known = username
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

/**
 * Asks whom the salesman orders for. The shop may have changed that, too, or he himself on another phone: then he is told.
 */
export async function requestCustomer() {
  const login = currentLogin()
  const reply = await request(boundCustomer)
  const customer = reply.data?.cusMember
  if (reply.code === 0 && login === currentLogin()) {
    const former = served.get()
    const username = customer?.username ?? ''
    if (former === undefined) served.set((known = username))
    else if (former !== username) {
      void serve(username)
      const news = customer ? `客户已切换为“${customer.nickname}”，请核对后再操作` : '您已没有绑定的客户'
      showToast({ title: news }, 3000)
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
  if (served.get() === undefined) return true
  const login = currentLogin()
  const reply = await requestCustomer()
  if (refused(reply, reply.code !== 0)) return false
  return login === currentLogin()
}
