import { showModal } from '@/platform/dialogs'
import { relaunch, topScreen } from '@/platform/screens'
import { useAppState } from './appState'
import { redirectTo } from './navigation'
import { reactToReplies } from './request'
import { followOtherTabs } from './session'

let logoutShown = false

/** Many requests may find the login ended. The user is told once, and not again for five seconds. */
async function askToLogIn(content: string) {
  if (logoutShown) return
  logoutShown = true
  const confirmed = await showModal({ title: '提示', content, showCancel: false })
  setTimeout(() => {
    logoutShown = false
  }, 5000)
  if (!confirmed) return
  useAppState().logOut()
  redirectTo('/otherpages/login/login/login', {}, 'reLaunch')
}

function closeShop() {
  const app = useAppState()
  if (app.siteState <= 0) return false
  app.setSiteState(-3)
  redirectTo('/otherpages/storeclose/storeclose/storeclose', {}, 'reLaunch')
  return true
}

/** What the screens show belongs to the user of before. */
export const followLogins = () =>
  followOtherTabs(() => {
    useAppState().followLogin()
    const { path, query } = topScreen.value
    relaunch({ path, query })
  })

/** What the app does when an answer says that the login has ended or the shop has closed. */
export const followReplies = () =>
  reactToReplies({ loginEnded: (message) => void askToLogIn(message), shopClosed: closeShop })
