import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './app/App.vue'
import { registerComponents } from './app/components'
import { loadView } from './app/views'
import { followScreens } from './platform/dialogs/dialogs'
import { onForeground } from './platform/foreground'
import { followNetwork } from './platform/network'
import { startScreens, topScreen } from './platform/screens'
import { useAppState } from './services/appState'
import { followReplies } from './services/replyReactions'
import { routes } from './services/routeTable'
import './styles/themes.css'
import './styles/base.css'

const app = createApp(App)
app.use(createPinia())
registerComponents(app)

followNetwork()
followScreens()
followReplies()
startScreens(routes)

const state = useAppState()
void state.init()
onForeground(() => void state.init())

// The launch picture stays until the first screen is loaded.
void loadView(topScreen.value).then(() => app.mount('#app'))
