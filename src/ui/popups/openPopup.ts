import { computed, markRaw, shallowReactive, watch, type Component } from 'vue'
import { showToast } from '@/platform/dialogs'
import { isOnTop, topScreen } from '@/platform/screens'
import { loadAsked } from '@/services/loadAsked'
import { lostText } from '@/services/request'
import { currentLogin } from '@/services/session'

interface OpenPopup {
  id: number
  view: Component
  props: object
  show: boolean
  close: (result?: unknown) => void
}

/** Drawn above the screens by the app. */
export const openPopups = shallowReactive<OpenPopup[]>([])

/** What opens by itself, such as an advert, waits until the user has closed what he has opened. */
export const isPopupOpen = computed(() => openPopups.some(({ show }) => show))

/** A component with the prop `show` that emits `close`. */
type PopupView<Props> = Component & (new (...given: never[]) => { $props: Props })

let count = 0
const closingTime = 300

/**
 * Opens a popup above the current screen, as in `openPopup(() => import('./LoginPrompt.vue'), {})`. Resolves with what
 * it closes with; also closes, without a result, when the user leaves the screen, or when another user logs in or a
 * salesman gets another customer: what it shows was meant for the former one.
 */
export async function openPopup<Props extends { show: boolean }>(
  fetchView: () => Promise<{ default: PopupView<Props> }>,
  props: Omit<Props, 'show'>,
): Promise<unknown> {
  const screen = topScreen.value
  const login = currentLogin()
  const code = await loadAsked(fetchView).catch(() => undefined)
  // Either may have changed meanwhile.
  if (!isOnTop(screen) || login !== currentLogin()) return undefined
  if (!code) return showToast({ title: lostText })
  // A second tap while the code was loading.
  if (openPopups.some(({ view, show }) => show && view === code.default)) return undefined
  return new Promise((resolve) => {
    const popup = shallowReactive<OpenPopup>({
      id: ++count,
      view: markRaw(code.default),
      props,
      show: true,
      close(result) {
        if (!popup.show) return
        stopWatching()
        popup.show = false
        resolve(result)
        setTimeout(() => openPopups.splice(openPopups.indexOf(popup), 1), closingTime)
      },
    })
    const stopWatching = watch([topScreen, currentLogin], () => popup.close())
    openPopups.push(popup)
  })
}
