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

/** What opens by itself, such as an advert, waits until the user has closed what he has opened. */
export const isPopupOpen = computed(() => popupStack.some(({ show }) => show))

/** A component with the prop `show` that emits `close`. */
type PopupView<Props> = Component & (new (...given: never[]) => { $props: Props })

type Fetch<Props> = () => Promise<{ default: PopupView<Props> }>
const isFetch = <Props>(view: PopupView<Props> | Fetch<Props>): view is Fetch<Props> =>
  typeof view === 'function'

/** Its code. When that takes long, the user sees that something comes, and taps on nothing else. */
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
 * it closes with; also closes, without a result, when the user leaves the screen, or when another user logs in or a
 * salesman gets another customer: what it shows was meant for the former one. One that tells of something done, or that nobody
 * has tapped for, is imported instead, as it has to open for certain and without a cover: `openPopup(GameResult, {})`.
 */
export async function openPopup<Props extends { show: boolean }>(
  source: PopupView<Props> | Fetch<Props>,
  props: Omit<Props, 'show'>,
): Promise<unknown> {
  const screen = topScreen.value
  const user = currentCustomer()
  const isNewest = isFetch(source) ? begin() : () => true
  // Always behind an `await`: what is watched below mustn't end with the component that asks.
  const view = await (isFetch(source) ? fetched(source) : source)
  // Any of them may have changed meanwhile.
  if (!isNewest() || !isOnTop(screen) || user !== currentCustomer()) return undefined
  if (!view) return showToast({ title: lostText })
  // Some screens ask for it each time they show.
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
