import { computed, markRaw, reactive, shallowRef, watch, type Component } from 'vue'
import { keptInTab } from '../storage'
import { guardTaps } from '../tapGuard'
import { formatAddress, parseAddress, type Query, type ScreenAddress } from './address'
import { follow, followBrowser, here, leaveApp, type Entry } from './history'

/** How a screen is shown. */
export interface ScreenWindow {
  /** May be empty. A screen can set its own later. */
  title?: string
  /** Part of the bottom navigation. */
  tab?: boolean
  /** Without a back button. */
  noBack?: boolean
  /** The screen draws its own top bar. */
  customBar?: boolean
  /** Can be pulled down to refresh. */
  pullDown?: boolean
  /** Only areas inside the screen scroll. */
  noScroll?: boolean
  /** Shrinks to stay above the on-screen keyboard. */
  keyboardResize?: boolean
}

/** The app's screens by address. */
export interface Routes {
  /** The address that "/" stands for. */
  entry: string
  table: Partial<Record<string, ScreenWindow>>
  /** For screens without a title of their own. */
  title: string
}

let routes: Routes = { entry: '/', table: {}, title: '' }

export interface ShareMessage {
  title: string
  /** A route with parameters. */
  path: string
  imageUrl?: string
}

const createEvents = () => ({
  /** Empty unless the screen is on top. */
  show: new Set<() => void>(),
  pullDownRefresh: new Set<() => unknown>(),
  pageScroll: new Set<(scrollTop: number) => void>(),
})

/** An open screen. The same address can be open twice. */
export interface Screen {
  readonly id: string
  /** Identifies what it keeps on the phone. A screen that continues one from before a login has the same value. */
  readonly keeps: string
  /** It was already open before the app was reloaded, or before a login. */
  readonly isAgain: boolean
  /** May be unknown to the route table. */
  readonly path: string
  readonly query: Query
  readonly window: ScreenWindow
  title: string
  /** Where the title is too long, its end shows instead of its beginning. */
  showsTitleEnd?: boolean
  /** Absent until the code is loaded. */
  view?: Component
  /** Its code could not be loaded. */
  isLost?: boolean
  /** Stays covered until it is known whether it may open. */
  waits?: boolean
  share?: () => ShareMessage
  /** What the title bar's back button does where that differs from the phone's back key. */
  navigateBack?: () => void
  readonly events: ReturnType<typeof createEvents>
}

/** Tabs are kept until the app closes, other screens until they leave the stack. */
const tabs = shallowRef<Screen[]>([])
const stack = shallowRef<Screen[]>([])

/** Oldest first. */
export const openScreens = computed<readonly Screen[]>(() => stack.value)

/** All screens kept alive, shown or not. */
export const keptScreens = computed<readonly Screen[]>(() => [
  ...tabs.value,
  ...stack.value.filter((screen) => !tabs.value.includes(screen)),
])

export const topScreen = computed<Screen>(() => stack.value.at(-1) ?? blank)

const isTab = (path: string) => Boolean(routes.table[path]?.tab)

/** Marks the id of a screen that continues an earlier one, and finds what the earlier one has kept on the phone. */
const again = '~'

function createScreen(id: string, { path, query }: ScreenAddress, isAgain = false): Screen {
  const window = routes.table[path] ?? {}
  const title = window.title ?? routes.title
  const [keeps = ''] = id.split(again)
  return reactive({ id, keeps, isAgain, path, query, window, title, events: markRaw(createEvents()) })
}

const blank = createScreen('', { path: '', query: {} })

let idCount = 0
const newId = () => `${Date.now().toString(36)}-${++idCount}`

/** The new screen whose code is still loading. The user hasn't seen it yet, so it is still new after a reload of the app. */
export const comingScreen = keptInTab('comingScreen', { id: '' })

/** Reuses an open tab, or a kept screen with this id; otherwise creates a screen. */
function screenAt(address: ScreenAddress, id?: string): Screen {
  const key = isTab(address.path) ? address.path : id || newId()
  const known = keptScreens.value.find((screen) => screen.id === key)
  if (known) return known
  const screen = createScreen(key, address, Boolean(id) && comingScreen.get()?.id !== id)
  if (isTab(address.path)) tabs.value = [...tabs.value, screen]
  return screen
}

function change(screens: Screen[]) {
  stack.value = screens
  lead()
}

/** The id of a screen that continues the one with the id `before`. */
const idAfter = (before?: string) => before && before + again

/** Opens a screen above the current one. Here and in the next two functions, it can continue the screen with the id `before`. */
export function push(address: ScreenAddress, before?: string) {
  guardTaps()
  change([...stack.value, screenAt(address, idAfter(before))])
}

/** Opens a screen in the place of the current one. */
export const replace = (address: ScreenAddress, before?: string) =>
  change([...stack.value.slice(0, -1), screenAt(address, idAfter(before))])

/** Closes all open screens and opens this one. The back key then leaves the app. */
export const relaunch = (address: ScreenAddress, before?: string) =>
  change([screenAt(address, idAfter(before))])

/** Closes the topmost screens; the first one stays. */
export function back(steps = 1) {
  const count = Math.min(steps, stack.value.length - 1)
  if (count > 0) change(stack.value.slice(0, -count))
}

/** Whether the user is (still) on a screen. */
export const isOnTop = ({ id }: Pick<Screen, 'id'>) => topScreen.value.id === id

/** Whether the code that runs at this moment has led the user to another screen. */
let isLed = false
watch(
  topScreen,
  () => {
    isLed = true
    setTimeout(() => (isLed = false))
  },
  { flush: 'sync' },
)

/** Whether the user has left a screen, and wasn't led away by the code that runs now. */
export const wasLeft = (screen: Screen) => !isOnTop(screen) && !isLed

/**
 * Runs an action after a pause, unless the user has gone to another screen. After an `await`, pass the screen: the user may
 * have left it already.
 */
export function afterPause(milliseconds: number, action: () => void, screen = topScreen.value) {
  if (!isOnTop(screen)) return
  const before = stack.value
  setTimeout(() => {
    if (stack.value === before) action()
  }, milliseconds)
}

/** Returns true when the key is dealt with, false for the usual step back. */
export type BackKeyHandler = () => boolean

const backKeyHandlers = new Map<string, BackKeyHandler[]>()
const backKeyHandler = () => backKeyHandlers.get(topScreen.value.id)?.at(-1)

/** An extra entry on top while something handles the phone's back key, such as an open popup. The key then only removes this. */
const guardId = 'guard'

/** Leads the browser to the open screens. Also needed after a change of a screen's parameters. */
export function lead() {
  const entries = stack.value.map((screen) => ({ id: screen.id, address: formatAddress(screen) }))
  const guard = { id: guardId, address: formatAddress(topScreen.value) }
  follow(backKeyHandler() ? [...entries, guard] : entries)
}

/** Handles the phone's back key while the screen is on top. Returns a function that releases it. */
export function holdBackKey(handler: BackKeyHandler, { id } = topScreen.value): () => void {
  backKeyHandlers.set(id, [...(backKeyHandlers.get(id) ?? []), handler])
  lead()
  return () => {
    const rest = (backKeyHandlers.get(id) ?? []).filter((other) => other !== handler)
    if (rest.length) backKeyHandlers.set(id, rest)
    else backKeyHandlers.delete(id)
    lead()
  }
}

/** Lets the title bar's button do what the phone's back key does. Returns false for the usual step back. */
export const handleBack: BackKeyHandler = () => backKeyHandler()?.() ?? false

/** Opens the screens of the browser's current entry. */
function open(entries: Entry[]) {
  const screens = entries.filter(({ id }) => id !== guardId)
  change(
    screens.map(({ id, address }) => {
      const { path, query } = parseAddress(address)
      return screenAt({ path: path === '/' ? routes.entry : path, query }, id)
    }),
  )
}

function moved(entries: Entry[]) {
  const handler = backKeyHandler()
  if (!handler || entries.at(-1)?.id === guardId) open(entries)
  else if (handler()) lead()
  else if (stack.value.length > 1) back()
  else leaveApp()
}

export function startScreens(ofApp: Routes) {
  routes = ofApp
  open(here())
  followBrowser(moved)
}
