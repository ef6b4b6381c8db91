import { createWebHistory, type HistoryState } from 'vue-router'

/**
 * Keeps the browser's history in step with the stack of screens. There is one entry per screen, and each contains the
 * stack up to it, so that a reload and the forward key find the way back. Moves are queued because the browser goes
 * back asynchronously; the screens change at once. While something handles the phone's back key itself, such as an open
 * popup, an extra guard entry lies on top. The key then only removes the guard.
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

/** The current entry: its stack, or only an address that was opened from outside. */
export const here = () => ({ entries: readEntries(browser.state), address: browser.location })

function go(steps: number) {
  return new Promise<void>((resolve) => {
    arrived = resolve
    browser.go(steps)
    // In a restored tab the entry may be missing, and no event comes. On a busy phone it comes late.
    setTimeout(resolve, 2000)
  }).finally(() => {
    arrived = undefined
  })
}

/** The app's entries up to the current one. */
const depth = () => readEntries(browser.state).length + (browser.state.guard ? 1 : 0)

/** `history.length` after the app's own last change. */
let ownLength = history.length

async function goBack(steps: number) {
  const target = depth() - steps
  await go(-steps)
  // Pages in frames add entries of their own, which the browser also steps through.
  for (let foreign = history.length - ownLength; foreign > 0 && depth() > target; foreign--) {
    await go(target - depth())
  }
}

function write(mode: 'push' | 'replace', entries: Entry[], guard: boolean) {
  browser[mode](entries.at(-1)?.address ?? '/', { ...toState(entries), guard })
  ownLength = history.length
}

/** Goes `back` entries back, then writes the new stack. */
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

export const leaveApp = () => browser.go(-1)

interface Moves {
  /** The user moved with the browser's own keys. */
  moved: (entries: Entry[], address: string) => void
  /** The back key was pressed on a guarded screen. `entries` is where the browser is now. */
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
