import {
  hasInjectionContext,
  inject,
  onActivated,
  onBeforeUnmount,
  onDeactivated,
  onMounted,
  watch,
  type InjectionKey,
} from 'vue'
import { onBackground, onForeground } from '@/platform/foreground'
import {
  afterPause,
  holdBackKey,
  isOnTop,
  openScreens,
  topScreen,
  type BackKeyHandler,
  type Screen,
  type ShareMessage,
} from './stack'

/**
 * Vue's hooks cover a screen's life: setup loads it, unmounting closes it. These add the rest, for screens and for any
 * component or composable inside them.
 */
export const screenKey: InjectionKey<Screen> = Symbol('screen')

/** The screen that a component belongs to; in an event handler the one on top. */
export const useScreen = (): Screen =>
  hasInjectionContext() ? inject(screenKey, () => topScreen.value, true) : topScreen.value

/**
 * Use this to lead the user to another screen after an `await`:
 *
 *     const ifStillHere = useStillHere()
 *     async function submit() {
 *       if (toastIfFailed(await request(…))) return
 *       ifStillHere(() => redirectTo(next))
 *     }
 *
 * `ifStillHere` does nothing if the user has left the screen meanwhile, even during its own pause. Outside of a component,
 * `useStillHere` has to be called before the first `await`, and then applies to the screen on top.
 */
export function useStillHere(screen = useScreen()) {
  return <Result>(lead: () => Result, pause = 0): Result | undefined => {
    if (!pause) return isOnTop(screen) ? lead() : undefined
    afterPause(pause, lead, screen)
    return undefined
  }
}

/**
 * `useStillHere` for a screen that has done its work, such as a form that was sent. A user who has left meanwhile is led on after
 * coming back, so that the form isn't sent again.
 */
export function useFinish() {
  const ifStillHere = useStillHere()
  let due: (() => void) | undefined
  const finish = () => {
    const lead = due
    due = undefined
    lead?.()
  }
  onShow(finish)
  return (lead: () => void, pause = 0) => {
    due = lead
    ifStillHere(finish, pause)
  }
}

/** Resolves when the user comes back to this screen; never if it is closed. */
export const untilBack = (screen: Screen) =>
  new Promise<void>((resolve) => {
    const stop = watch(openScreens, (screens) => {
      if (isOnTop(screen)) resolve()
      if (isOnTop(screen) || !screens.includes(screen)) stop()
    })
  })

export type IfStillHere = ReturnType<typeof useStillHere>

/** Calls `begin` when the screen comes to the front, and the function that `begin` returns when the screen leaves it. */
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
  // A component mounted later gets no `activated` event for the current show.
  onMounted(() => {
    if (isOnTop(screen)) start()
  })
  onActivated(start)
  onDeactivated(stop)
  onBeforeUnmount(stop)
}

/** Runs when the screen opens, when the user returns to it, and when the app comes back to the foreground. */
export function onShow(handler: () => void) {
  const { show } = useScreen().events
  whileOnTop(() => {
    handler()
    show.add(handler)
    const stopListening = onForeground(handler)
    return () => {
      stopListening()
      show.delete(handler)
    }
  })
}

/** Updates what a screen shows, as if the user returned to it. Does nothing while another screen covers it. */
export const showAgain = ({ events }: Screen) => [...events.show].forEach((handler) => handler())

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

/** The indicator stays until the handler's promise settles. Needs `pullDown` in the route table. */
export const onPullDownRefresh = (handler: () => unknown) =>
  listen(useScreen().events.pullDownRefresh, handler)

export const onPageScroll = (handler: (scrollTop: number) => void) =>
  listen(useScreen().events.pageScroll, handler)

/** Adds a share button to the title bar. */
export function onShareAppMessage(message: () => ShareMessage) {
  useScreen().share = message
}

/** Handles the phone's back key and the title bar's button while the screen shows, but not `goBack`. */
export const onBackPress = (handler: BackKeyHandler) => whileOnTop(() => holdBackKey(handler))
