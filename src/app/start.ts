// These styles come first, so that components can override them.
import '@/styles/themes.css'
import '@/styles/base.css'
import { createApp, watch } from 'vue'
import { showModal } from '@/platform/dialogs'
import { followScreens, modals } from '@/platform/dialogs/dialogs'
import { onForeground } from '@/platform/foreground'
import { followKeyboard } from '@/platform/keyboard'
import { followMouse } from '@/platform/mouse'
import { startRetries } from '@/platform/retries'
import { startScreens, topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { appState } from '@/services/appState'
import { followLogins, followReplies } from '@/services/replyReactions'
import { routes, tabRoutes } from '@/services/routeTable'
import { aheadAnswered } from '@/services/send'
import { currentCustomer } from '@/services/session'
import { followPictures } from '@/ui/pictures/lostPictures'
import App from './App.vue'
import { registerComponents } from './components'
import { drawFirst, followDrawing } from './drawing'
import { identifyMember, loadView, preload } from './views'

const app = createApp(App)
registerComponents(app)

followScreens()
followReplies()
followLogins()
startScreens(routes)
followDrawing()
followPictures()
followKeyboard()
followMouse()

const offline = '网络失去连接'
window.addEventListener('offline', () => {
  if (modals.some(({ title }) => title === offline)) return
  void showModal({ title: offline, content: '请检查网络连接', showCancel: false })
})

async function loadSettings() {
  await appState.init()
  if (!appState.configured) retries.lost()
}
const retries = startRetries(() => {
  if (!appState.configured) void loadSettings()
})
void loadSettings()
onForeground(() => void loadSettings())

// The launch picture stays until the first screen is loaded. An answer that is about to come is waited for, because
// drawing twice takes a slow phone longer.
void Promise.all([loadView(topScreen.value), Promise.race([aheadAnswered(), wait(200)])]).then(() => {
  drawFirst()
  app.mount('#app')
  void preload([...tabRoutes, '/otherpages/login/login/login'])
  // What the phone keeps belongs to the member. The member's next login only finds it if the app knows whose login this is.
  watch(currentCustomer, () => void identifyMember().catch(() => undefined), { immediate: true })
})
