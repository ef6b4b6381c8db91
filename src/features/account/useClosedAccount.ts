import { ref } from 'vue'
import { onBackPress } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { entryRoute } from '@/services/routeTable'

/** For screens that tell a member that his account is closed. Every way back then leads to the home screen. */
export function useClosedAccount() {
  const app = useAppState()
  const isClosed = ref(false)

  const toHome = () => redirectTo(entryRoute, {}, 'reLaunch')
  onBackPress(() => {
    if (isClosed.value) toHome()
    return isClosed.value
  })

  function close() {
    isClosed.value = true
    app.logOut()
  }

  return { isClosed, close, toHome }
}
