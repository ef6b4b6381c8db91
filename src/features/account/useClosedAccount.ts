import { ref } from 'vue'
import { onBackPress } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { entryRoute } from '@/services/routeTable'

/**
 * For screens that tell a member that his account is closed. Every way back then leads to the home screen; until then to
 * where `leave` does, if given.
 */
export function useClosedAccount(leave?: () => void) {
  const app = useAppState()
  const isClosed = ref(false)

  const toHome = () => redirectTo(entryRoute, {}, 'reLaunch')
  screen.navigateBack = leave
  onBackPress(() => {
    screen.navigateBack?.()
    return Boolean(screen.navigateBack)
  })

  function close() {
    isClosed.value = true
    app.logOut()
  }

  return { isClosed, close, toHome }
}
