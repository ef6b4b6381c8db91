import { computed, markRaw, reactive, shallowRef, type Component } from 'vue'
import { packOf } from '@/services/languagePacks'
import {
  defaultTitle,
  entryRoute,
  isRoute,
  tabRoutes,
  windowOf,
  type ScreenWindow,
} from '@/services/routeTable'
import { formatAddress, parseAddress, type Address, type Query } from './address'
import { followBrowser, guard, here, leaveApp, record, type Entry } from './history'

/** What a screen gives to those who are sent a link to it. */
export interface ShareMessage {
  title: string
  /** The route with its parameters. */
  path: string
  imageUrl?: string
}

/** Who on a screen wants to hear of its moments. */
const createEvents = () => ({
  pullDownRefresh: new Set<() => unknown>(),
  reachBottom: new Set<() => void>(),
  pageScroll: new Set<(scrollTop: number) => void>(),
})

/** One open screen. The same address can be open twice, each time as a screen of its own. */
export interface Screen {
  readonly id: string
  /** Its route, whether or not the route table knows it. */
  readonly path: string
  readonly query: Query
  readonly window: ScreenWindow
  title: string
  /** Absent until its code has arrived. */
  view?: Component
  /** Its code could not be fetched. */
  lost: boolean
  share?: () => ShareMessage
  /** What the title bar's back does on a screen of several steps. */
  navigateBack?: () => void
  readonly events: ReturnType<typeof createEvents>
}

/** The tabs live as long as the app; every other screen is dropped when it leaves the stack. */
const tabs = shallowRef<Screen[]>([])
const stack = shallowRef<Screen[]>([])

/** The open screens, the oldest first. */
export const openScreens = computed<readonly Screen[]>(() => stack.value)

/** Every screen that is kept, shown or not. */
export const keptScreens = computed<readonly Screen[]>(() => [
  ...tabs.value,
  ...stack.value.filter((screen) => !tabs.value.includes(screen)),
])

export const topScreen = computed<Screen>(() => stack.value.at(-1) ?? blank)

const isTab = (path: string) => tabRoutes.some((route) => route === path)

function createScreen(id: string, { path, query }: Address): Screen {
  const window = isRoute(path) ? windowOf(path) : {}
  const title = packOf(path)?.title || (window.title ?? defaultTitle)
  return reactive({ id, path, query, window, title, lost: false, events: markRaw(createEvents()) })
}

const blank = createScreen('', { path: '', query: {} })

let count = 0
const newId = () => `${Date.now().toString(36)}-${++count}`

const entriesOf = (screens: readonly Screen[]): Entry[] =>
  screens.map((screen) => ({ id: screen.id, address: formatAddress(screen) }))

/** A tab is found by its route, so that there is one of each; any other screen is new. */
function screenAt(address: Address, id = newId()): Screen {
  const key = isTab(address.path) ? address.path : id
  const known = keptScreens.value.find((screen) => screen.id === key)
  if (known) return known
  const screen = createScreen(key, address)
  if (isTab(address.path)) tabs.value = [...tabs.value, screen]
  return screen
}

/** The bare address of the app is its home's, whatever parameters hang on it. */
function firstScreen(address: string) {
  const { path, query } = parseAddress(address)
  return screenAt({ path: path === '/' ? entryRoute : path, query })
}

function fromBrowser(entries: Entry[], address: string) {
  stack.value = entries.length
    ? entries.map((entry) => screenAt(parseAddress(entry.address), entry.id))
    : [firstScreen(address)]
  updateGuard()
}

function change(screens: Screen[], back: number, mode?: 'push') {
  stack.value = screens
  record(entriesOf(screens), back, mode)
  updateGuard()
}

/** Opens a screen above the current one. */
export const push = (address: Address) => change([...stack.value, screenAt(address)], 0, 'push')

/** Opens a screen in the place of the current one. */
export const replace = (address: Address) => change([...stack.value.slice(0, -1), screenAt(address)], 0)

/** Closes every open screen and opens this one; the browser's back key then leaves the app. */
export const relaunch = (address: Address) => change([screenAt(address)], stack.value.length - 1)

/** Closes the topmost screens; the first one stays. */
export function back(steps = 1) {
  const count = Math.min(steps, stack.value.length - 1)
  if (count > 0) change(stack.value.slice(0, -count), count)
}

/**
 * Does something after a pause, unless the user has gone to another screen meanwhile. After a wait for the shop say which
 * screen it was: that one may have been left already.
 */
export function afterPause(milliseconds: number, action: () => void, screen = topScreen.value) {
  if (screen.id !== topScreen.value.id) return
  const before = stack.value
  setTimeout(() => {
    if (stack.value === before) action()
  }, milliseconds)
}

/** Answers the phone's back key; true when that was all the key should do. */
export type BackKeyHandler = () => boolean

const backKeyHandlers = new Map<string, BackKeyHandler[]>()

const updateGuard = () => {
  guard(entriesOf(stack.value), Boolean(backKeyHandlers.get(topScreen.value.id)?.length))
}

/** Gives the phone's back key to a handler while the screen is on top; returns the way to let go of it. */
export function holdBackKey(handler: BackKeyHandler, { id } = topScreen.value): () => void {
  backKeyHandlers.set(id, [...(backKeyHandlers.get(id) ?? []), handler])
  updateGuard()
  return () => {
    const rest = (backKeyHandlers.get(id) ?? []).filter((other) => other !== handler)
    if (rest.length) backKeyHandlers.set(id, rest)
    else backKeyHandlers.delete(id)
    if (topScreen.value.id === id) updateGuard()
  }
}

function backKey(entries: Entry[]) {
  // After a reload the browser skips what nobody has touched yet: the screen's own entry went along with the guard.
  if (entries.length < stack.value.length) record(entriesOf(stack.value), 0, 'push')
  const handled = backKeyHandlers.get(topScreen.value.id)?.at(-1)?.() ?? false
  if (handled) updateGuard()
  else if (stack.value.length > 1) back()
  else leaveApp()
}

export function startScreens() {
  const { entries, address } = here()
  fromBrowser(entries, address)
  record(entriesOf(stack.value), 0)
  followBrowser({ moved: fromBrowser, backKey })
}
