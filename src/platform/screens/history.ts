import { readAs } from '@/platform/json'
import { wait } from '@/platform/wait'

/**
 * Keeps the browser's history in step with the stack of screens. There is one entry per screen, and each contains the
 * stack up to it, so that a reload and the forward key find the way back. Moves are queued because the browser goes
 * back asynchronously; the screens change at once. While something handles the phone's back key itself, such as an open
 * popup, an extra guard entry lies on top. The key then only removes the guard.
 */
const noEntry = { id: '', address: '' }
export type Entry = typeof noEntry

/** Moves may still be under way when the page is gone. */
const { history, location } = window

/** Where the app lies, without the last slash. */
const base = import.meta.env.BASE_URL.replace(/\/$/, '')

/** The browser's current entry: its stack, or only an address that was opened from outside. */
export function here() {
  const { screens: entries, guard } = readAs(history.state, { screens: [noEntry], guard: false })
  return { entries, guard, address: location.pathname.slice(base.length) + location.search }
}

let queue = Promise.resolve()
let arrived: (() => void) | undefined
let guarded = here().guard

function go(steps: number) {
  return new Promise<void>((resolve) => {
    arrived = resolve
    history.go(steps)
    // In a restored tab the entry may be missing, and no event comes. On a busy phone it comes late.
    setTimeout(resolve, 2000)
  }).finally(() => {
    arrived = undefined
  })
}

/** The app's entries up to the current one. */
function depth() {
  const { entries, guard } = here()
  return entries.length + (guard ? 1 : 0)
}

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

/** Safari refuses more than a hundred changes in half a minute. The next ones wait until it takes them again. */
async function write(mode: 'pushState' | 'replaceState', entries: Entry[], guard: boolean) {
  const address = base + (entries.at(-1)?.address ?? '/')
  for (let seconds = 0; seconds < 30; seconds++) {
    try {
      history[mode]({ screens: entries, guard }, '', address)
      break
    } catch {
      await wait(1000)
    }
  }
  ownLength = history.length
}

/** Goes `back` entries back, then writes the new stack. */
export function record(entries: Entry[], back: number, mode: 'pushState' | 'replaceState' = 'replaceState') {
  let steps = back
  let written = mode
  if (guarded) {
    guarded = false
    if (mode === 'pushState' && steps === 0) written = 'replaceState'
    else steps += 1
  }
  queue = queue.then(async () => {
    if (steps > 0) await goBack(steps)
    await write(written, entries, false)
  })
}

export function guard(entries: Entry[], on: boolean) {
  if (on === guarded) return
  guarded = on
  queue = queue.then(async () => {
    if (on) await write('pushState', entries, true)
    else await goBack(1)
  })
}

export const leaveApp = () => history.back()

interface Moves {
  /** The user moved with the browser's own keys. */
  moved: (entries: Entry[], address: string) => void
  /** The back key was pressed on a guarded screen. `entries` is where the browser is now. */
  backKey: (entries: Entry[]) => void
}

export function followBrowser({ moved, backKey }: Moves) {
  addEventListener('popstate', () => {
    if (arrived) return arrived()
    const wasGuarded = guarded
    const { entries, guard, address } = here()
    guarded = guard
    if (wasGuarded && !guarded) backKey(entries)
    else moved(entries, address)
  })
}
