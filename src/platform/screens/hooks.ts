import {
  hasInjectionContext,
  inject,
  onActivated,
  onBeforeUnmount,
  onDeactivated,
  type InjectionKey,
} from 'vue'
import { onForeground } from '@/platform/foreground'
import { holdBackKey, topScreen, type BackKeyHandler, type Screen, type ShareMessage } from './stack'

/**
 * A screen's life in Vue's own terms: setup is its loading, unmounting its closing. What follows adds the moments
 * that Vue doesn't know. Each hook may be used in a screen and in any component or composable inside it.
 */
export const screenKey: InjectionKey<Screen> = Symbol('screen')

/** The screen that a component stands on, with the parameters it was opened with; in a handler the one on top. */
export const useScreen = (): Screen =>
  hasInjectionContext() ? inject(screenKey, () => topScreen.value, true) : topScreen.value

/** Runs when the screen opens, when the user returns to it, and when the app comes back to the foreground. */
export function onShow(handler: () => void) {
  let stopListening: (() => void) | undefined
  onActivated(() => {
    stopListening = onForeground(handler)
    handler()
  })
  const stop = () => stopListening?.()
  onDeactivated(stop)
  onBeforeUnmount(stop)
}

/** Runs when another screen covers this one or it is closed. */
export function onHide(handler: () => void) {
  let shown = false
  const hide = () => {
    if (shown) handler()
    shown = false
  }
  onActivated(() => {
    shown = true
  })
  onDeactivated(hide)
  onBeforeUnmount(hide)
}

function listen<Handler>(handlers: Set<Handler>, handler: Handler) {
  handlers.add(handler)
  onBeforeUnmount(() => handlers.delete(handler))
}

/** The indicator turns until the handler's promise has settled. Only routes that say so can be pulled down. */
export const onPullDownRefresh = (handler: () => unknown) =>
  listen(useScreen().events.pullDownRefresh, handler)

export const onReachBottom = (handler: () => void) => listen(useScreen().events.reachBottom, handler)

export const onPageScroll = (handler: (scrollTop: number) => void) =>
  listen(useScreen().events.pageScroll, handler)

/** Gives the title bar a share control. */
export function onShareAppMessage(message: () => ShareMessage) {
  useScreen().share = message
}

/** The phone's back key, while the screen shows; the title bar's back and `goBack` don't come by here. */
export function onBackPress(handler: BackKeyHandler) {
  let release: (() => void) | undefined
  onActivated(() => {
    release = holdBackKey(handler)
  })
  const stop = () => release?.()
  onDeactivated(stop)
  onBeforeUnmount(stop)
}
