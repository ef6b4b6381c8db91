import { logInFirst } from '@/features/account/openLogin'
import { showToast } from '@/platform/dialogs'
import { afterPause, onShow, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import type { Reply } from '@/services/endpoint'
import { redirectTo } from '@/services/navigation'
import { useLoad } from '@/ui/states/useLoad'

/**
 * Loads what a screen shows about one order, anew at every show. Visitors get to the login first. When the shop refuses,
 * the order list takes the screen's place after a pause.
 */
export function useOrderLoad<Data, Extra extends object = object>(
  ask: () => Promise<Reply<Data, Extra>>,
  /** In milliseconds. */
  pause = 1500,
) {
  const app = useAppState()
  const screen = useScreen()

  onShow(() => {
    if (!app.token) logInFirst(screen)
  })

  const load = useLoad(ask, {
    everyShow: true,
    lazy: !app.token,
    refused() {
      // Nothing to try again: the cover stays until the screen is left.
      load.failure = undefined
      showToast({ title: '未获取到订单信息！' })
      afterPause(pause, () => redirectTo('/pages/order/list/list', {}, 'redirectTo'), screen)
    },
  })
  return load
}
