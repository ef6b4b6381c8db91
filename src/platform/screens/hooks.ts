import {
  hasInjectionContext,
  inject,
  onActivated,
  onBeforeUnmount,
  onDeactivated,
  onMounted,
  type InjectionKey,
} from 'vue'
import { onBackground, onForeground } from '@/platform/foreground'
import { holdBackKey, topScreen, type BackKeyHandler, type Screen, type ShareMessage } from './stack'

/**
 * A screen's life in Vue's own terms: setup is its loading, unmounting its closing. What follows adds the moments
 * that Vue doesn't know. Each hook may be used in a screen and in any component or composable inside it.
 */
export const screenKey: InjectionKey<Screen> = Symbol('screen')

/** The screen that a component stands on, with the parameters it was opened with; in a handler the one on top. */
export const useScreen = (): Screen =>
  hasInjectionContext() ? inject(screenKey, () => topScreen.value, true) : topScreen.value

/** Begins whenever the screen comes to the front, and ends what `begin` gives back when it no longer is there. */
function whileOnTop(begin: () => () => void) {
  const screen = useScreen()
  let end: (() => void) | undefined
  const start = () => {
    end ??= begin()
  }
  const stop = () => {
    end?.()
    end = undefined
  }
  // A part that comes later than its screen isn't told that this is active already.
  onMounted(() => {
    if (topScreen.value.id === screen.id) start()
  })
  onActivated(start)
  onDeactivated(stop)
  onBeforeUnmount(stop)
}

/** Runs when the screen opens, when the user returns to it, and when the app comes back to the foreground. */
export const onShow = (handler: () => void) =>
  whileOnTop(() => {
    handler()
    return onForeground(handler)
  })

/** Runs when another screen covers this one, when it is closed, and when the app goes to the background. */
export const onHide = (handler: () => void) =>
  whileOnTop(() => {
    const stopListening = onBackground(handler)
    return () => {
      stopListening()
      handler()
    }
  })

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
export const onBackPress = (handler: BackKeyHandler) => whileOnTop(() => holdBackKey(handler))
