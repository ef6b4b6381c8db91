import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { followNetwork } from './platform/network'
import { followScreens } from './platform/dialogs/dialogs'
import { onForeground } from './platform/foreground'
import { startScreens } from './platform/screens'
import { registerComponents } from './components'
import { storedToken } from './services/session'
import { useStore } from './services/store'
import './styles/themes.css'
import './styles/base.css'

const app = createApp(App)
app.use(createPinia())
registerComponents(app)

const store = useStore()
store.setToken(storedToken() ?? '')
followNetwork()
followScreens()
startScreens()

void store.init()
onForeground(() => void store.init())

app.mount('#app')
