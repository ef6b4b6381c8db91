import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './app/App.vue'
import { followNetwork } from './platform/network'
import { followScreens } from './platform/dialogs/dialogs'
import { onForeground } from './platform/foreground'
import { startScreens, topScreen } from './platform/screens'
import { registerComponents } from './app/components'
import { loadView } from './app/views'
import { useStore } from './services/appState'
import './styles/themes.css'
import './styles/base.css'

const app = createApp(App)
app.use(createPinia())
registerComponents(app)

const store = useStore()
followNetwork()
followScreens()
startScreens()

void store.init()
onForeground(() => void store.init())

// The launch picture stays until the first screen is loaded.
void loadView(topScreen.value).then(() => app.mount('#app'))
