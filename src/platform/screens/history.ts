import { createWebHistory, type HistoryState } from 'vue-router'

/**
 * The browser's history follows the stack of screens: one entry a screen, each carrying the whole way to it, so
 * that a reload or the forward key finds the way back. Moves are queued, because the browser goes back in its own
 * time; the screens themselves change at once.
 *
 * While something wants the phone's back key for itself (an open preview, a screen that asks first), a guard entry
 * lies above the screen's own: the key then takes the guard away and nothing else.
 */
export interface Entry {
  id: string
  address: string
}

const browser = createWebHistory(import.meta.env.BASE_URL)

let queue = Promise.resolve()
let arrived: (() => void) | undefined
let guarded = browser.state.guard === true

const readEntries = ({ screens }: HistoryState): Entry[] =>
  Array.isArray(screens)
    ? screens.flatMap((entry) => {
        const { id, address } = (entry ?? {}) as HistoryState
        return typeof id === 'string' && typeof address === 'string' ? [{ id, address }] : []
      })
    : []

const toState = (entries: Entry[]): HistoryState => ({ screens: entries.map((entry) => ({ ...entry })) })

/** What the browser's current entry says: the way to its screen, or just an address given from outside. */
export const here = () => ({ entries: readEntries(browser.state), address: browser.location })

function go(steps: number) {
  return new Promise<void>((resolve) => {
    arrived = resolve
    browser.go(steps)
    // The entry may be missing in a restored tab; the queue must not wait for it for ever.
    setTimeout(resolve, 500)
  }).finally(() => {
    arrived = undefined
  })
}

/** How many entries of the app the browser holds up to where it stands. */
const depth = () => readEntries(browser.state).length + (browser.state.guard ? 1 : 0)

/** The length of the browser's history as the app itself has last left it. */
let ownLength = history.length

async function goBack(steps: number) {
  const target = depth() - steps
  await go(-steps)
  // A page in a frame leaves entries above those of its screen, and the browser goes back through them as well.
  for (let foreign = history.length - ownLength; foreign > 0 && depth() > target; foreign--) {
    await go(target - depth())
  }
}

function write(mode: 'push' | 'replace', entries: Entry[], guard: boolean) {
  browser[mode](entries.at(-1)?.address ?? '/', { ...toState(entries), guard })
  ownLength = history.length
}

/** Leaves `back` entries behind and then writes the way to the screen now on top. */
export function record(entries: Entry[], back: number, mode: 'push' | 'replace' = 'replace') {
  let steps = back
  let written = mode
  if (guarded) {
    guarded = false
    if (mode === 'push' && steps === 0) written = 'replace'
    else steps += 1
  }
  queue = queue.then(async () => {
    if (steps > 0) await goBack(steps)
    write(written, entries, false)
  })
}

export function guard(entries: Entry[], on: boolean) {
  if (on === guarded) return
  guarded = on
  queue = queue.then(async () => {
    if (on) write('push', entries, true)
    else await goBack(1)
  })
}

/** Leaves the app the way the phone's back key does. */
export const leaveApp = () => browser.go(-1)

interface Moves {
  /** The user went to another entry with the browser's own keys. */
  moved: (entries: Entry[], address: string) => void
  /** The back key was pressed on a guarded screen; the browser now stands at the end of this way. */
  backKey: (entries: Entry[]) => void
}

export function followBrowser({ moved, backKey }: Moves) {
  browser.listen((address) => {
    if (arrived) return arrived()
    const wasGuarded = guarded
    guarded = browser.state.guard === true
    const entries = readEntries(browser.state)
    if (wasGuarded && !guarded) backKey(entries)
    else moved(entries, address)
  })
}
