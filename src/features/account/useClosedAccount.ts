import { ref } from 'vue'
import { onBackPress } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { entryRoute } from '@/services/routeTable'
import { endLogin } from '@/services/session'

/**
 * For screens that tell a member that his account is closed. Every way back then leads to the home screen; until then to
 * where `leave` does, if given.
 */
export function useClosedAccount(leave?: () => void) {
  const isClosed = ref(false)

  const toHome = () => redirectTo(entryRoute, {}, 'reLaunch')
  onBackPress(() => {
    const go = isClosed.value ? toHome : leave
    go?.()
    return Boolean(go)
  })

  function close() {
    isClosed.value = true
    endLogin()
  }

  return { isClosed, close, toHome }
}
