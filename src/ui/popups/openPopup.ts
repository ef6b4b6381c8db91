import { computed, markRaw, shallowReactive, watch, type Component } from 'vue'
import { showToast, whileWaiting } from '@/platform/dialogs'
import { newestOnly } from '@/platform/newest'
import { isOnTop, topScreen } from '@/platform/screens'
import { within } from '@/platform/wait'
import { lostText } from '@/services/request'
import { currentCustomer } from '@/services/session'
import { loadAsked } from '../loadAsked'

interface OpenPopup {
  id: number
  view: Component
  props: object
  show: boolean
  close: (result?: unknown) => void
}

/** Drawn above the screens by the app. */
export const popupStack = shallowReactive<OpenPopup[]>([])

/** What opens by itself, such as an advert, waits until no popup is open. */
export const isPopupOpen = computed(() => popupStack.some(({ show }) => show))

/** A component with the prop `show` that emits `close`. */
type PopupView<Props> = Component & (new (...given: never[]) => { $props: Props })

type Fetch<Props> = () => Promise<{ default: PopupView<Props> }>
const isFetch = <Props>(view: PopupView<Props> | Fetch<Props>): view is Fetch<Props> =>
  typeof view === 'function'

/** Loads a popup's code. If that takes long, a cover says so and keeps the user from tapping on anything else. */
async function fetched<Props>(source: Fetch<Props>) {
  const screen = topScreen.value
  const view = loadAsked(source).then(
    (code) => code.default,
    () => undefined,
  )
  const early = await within(0.2, view)
  return early || !isOnTop(screen) ? early : whileWaiting('加载中', () => within(20, view))
}

const begin = newestOnly()
let count = 0
const closingTime = 300

/**
 * Opens a popup above the current screen, as in `openPopup(() => import('./LoginPrompt.vue'), {})`. Resolves with what
 * the popup closes with. The popup closes without a result when the user leaves the screen, when a different user logs
 * in, or when a salesman switches to a different customer: what it shows was meant for the former one. A popup that
 * reports something done, or that opens without a tap, has to open for certain and without a cover. So its component is
 * imported and handed over: `openPopup(GameResult, {})`.
 */
export async function openPopup<Props extends { show: boolean }>(
  source: PopupView<Props> | Fetch<Props>,
  props: Omit<Props, 'show'>,
): Promise<unknown> {
  const screen = topScreen.value
  const user = currentCustomer()
  const isNewest = isFetch(source) ? begin() : () => true
  // There is always an `await` here. Without it, the watcher below would end with the component that opens the popup.
  const view = await (isFetch(source) ? fetched(source) : source)
  // Meanwhile, a newer popup may have been asked for, or the screen or the user may have changed.
  if (!isNewest() || !isOnTop(screen) || user !== currentCustomer()) return undefined
  if (!view) return showToast({ title: lostText })
  // Some screens open the same popup each time they show.
  if (popupStack.some((other) => other.show && other.view === view)) return undefined
  return new Promise((resolve) => {
    const popup = shallowReactive<OpenPopup>({
      id: ++count,
      view: markRaw(view),
      props,
      show: true,
      close(result) {
        if (!popup.show) return
        stopWatching()
        popup.show = false
        resolve(result)
        setTimeout(() => popupStack.splice(popupStack.indexOf(popup), 1), closingTime)
      },
    })
    const stopWatching = watch([topScreen, currentCustomer], () => popup.close())
    popupStack.push(popup)
  })
}
