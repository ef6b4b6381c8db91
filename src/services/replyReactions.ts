import { watch } from 'vue'
import { showModal, showToast } from '@/platform/dialogs'
import { dismissModals } from '@/platform/dialogs/dialogs'
import { whenInForeground } from '@/platform/foreground'
import { formatAddress, relaunch, topScreen } from '@/platform/screens'
import { appState } from './appState'
import { cart } from './cart'
import { redirectTo, returnRoute, toLogin } from './navigation'
import { reactToReplies } from './request'
import { currentCustomer, customerName, endLogin, followOtherTabs, servedCustomer } from './session'

/** Closes all screens and opens the login. The user may already be there. */
function leaveToLogin() {
  const screen = topScreen.value
  const { path, query } = screen
  if (path === '/otherpages/login/login/login') relaunch(screen, screen.id)
  else
    toLogin(
      path.startsWith('/otherpages/login/') ? returnRoute(query.back) : formatAddress(screen),
      'reLaunch',
    )
}

let logoutShown = false

/**
 * Many requests may find that the login has ended. The user is told once, and not again for five seconds. The new login leads
 * back to the same screen.
 */
async function askToLogIn(message: string) {
  if (logoutShown) return
  logoutShown = true
  const content = message || '登录已失效，请重新登录'
  const confirmed = await showModal({ title: '提示', content, showCancel: false })
  setTimeout(() => {
    logoutShown = false
  }, 5000)
  if (!confirmed) return
  endLogin()
  // eslint-disable-next-line screens/still-here -- the open screens belonged to the login that has ended
  leaveToLogin()
}

function closeShop() {
  if (appState.siteState <= 0) return false
  appState.siteState = -3
  redirectTo('/otherpages/storeclose/storeclose/storeclose', {}, 'reLaunch')
  return true
}

/** Tells the salesman who the customer is now. */
export function announceCustomer() {
  const customer = servedCustomer.get()
  const name = customer && customerName(customer)
  showToast({ title: name ? `客户已切换为${name}，请核对后再操作` : '未绑定客户' }, 3000)
}

/**
 * Removes what belonged to the former user, even when another tab has changed the login. When only the customer changes, the
 * screens stay open with what was typed on them, and reload the rest by themselves.
 */
export function followLogins() {
  // Sync, so that questions asked after the change stay.
  watch(currentCustomer, dismissModals, { flush: 'sync' })
  watch(currentCustomer, cart.updateCart)
  followOtherTabs((ending) => {
    if (ending === 'customer') return whenInForeground(announceCustomer)
    relaunch(topScreen.value, topScreen.value.id)
  })
}

/** What the app does when an answer says that the login has ended or the shop has closed. */
export const followReplies = () =>
  reactToReplies({ loginEnded: (message) => void askToLogIn(message), shopClosed: closeShop })
