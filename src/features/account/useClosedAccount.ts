import { ref } from 'vue'
import { onBackPress } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { entryRoute } from '@/services/routeTable'
import { endLogin } from '@/services/session'

/**
 * For screens where members learn that their account is closed. From then on, every way back leads to the home screen. Before
 * that, the back key calls `leave`, if given.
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
