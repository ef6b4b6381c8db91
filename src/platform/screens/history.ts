import { nextTick } from 'vue'
import { readAs } from '@/platform/json'
import { wait } from '@/platform/wait'

/**
 * Keeps the browser's history in step with the stack of screens. There is one entry per screen, and each contains the
 * stack up to it, so that a reload and the forward key find the way back.
 *
 * The screens change at once, but the browser goes back asynchronously, and the user may move meanwhile. So no moves are
 * planned: while the browser doesn't stand where it should, it is brought one step nearer from where it stands.
 */
const noEntry = { id: '', address: '' }
export type Entry = typeof noEntry

/** Moves may still be under way when the page is gone. */
const { history, location } = window

/** Where the app lies, without the last slash. */
const base = import.meta.env.BASE_URL.replace(/\/$/, '')

/** The stack where the browser stands. An address that was opened from outside has no id. */
export function here(): Entry[] {
  const { screens } = readAs(history.state, { screens: [noEntry] })
  if (!screens.length) return [{ id: '', address: location.pathname.slice(base.length) + location.search }]
  // After steps back in a framed page, Safari shows the entry below with the state of the one that was left.
  const top = screens.findLastIndex(
    ({ address }) => new URL(base + address, location.href).href === location.href,
  )
  return top < 0 ? screens : screens.slice(0, top + 1)
}

/** How many entries two stacks have in common from below. */
function alikeIn(one: Entry[], other: Entry[]) {
  const differs = one.findIndex(
    ({ id, address }, place) => id !== other[place]?.id || address !== other[place].address,
  )
  return differs < 0 ? one.length : differs
}
const isSame = (one: Entry[], other: Entry[]) =>
  one.length === other.length && alikeIn(one, other) === one.length

let wanted: Entry[] = []
let following: Promise<void> | undefined

/** A framed page. The user's steps in it are entries like that of its screen. */
let page: Window | undefined

/** The entry that the browser is going back to, by its number of screens. */
let goal: { depth: number; reached: () => void } | undefined

/** Resolves with false when the browser doesn't move. In a restored tab the entries below may be missing. */
async function goBackTo(depth: number) {
  const entries = here()
  let steps = entries.length - depth
  if (page?.closed) {
    // The browser goes through the steps in a closed page without an event, but not when it comes from another entry.
    history.pushState(history.state, '')
    steps += 1
  }
  const isReached = await new Promise<boolean>((resolve) => {
    goal = { depth, reached: () => resolve(true) }
    history.go(-steps)
    void wait(2000).then(() => resolve(false))
  })
  goal = undefined
  if (here().length <= depth) page = undefined
  return isReached || !isSame(here(), entries)
}

/** Resolves with false when the browser has refused it. */
async function step() {
  const entries = here()
  const alike = alikeIn(wanted, entries)
  // The lowest entry that differs is written over. Those of a closed page can't be told apart: they all go.
  const ofPage = entries.findIndex(({ address }) => address === entries.at(-1)?.address)
  const depth = page?.closed ? Math.max(1, Math.min(ofPage, alike)) : Math.min(wanted.length, alike + 1)
  if (entries.length > depth && (await goBackTo(depth))) return true
  page = undefined
  const screens = wanted.slice(0, alike + 1)
  const mode = entries.length > alike ? 'replaceState' : 'pushState'
  history[mode]({ screens }, '', base + (screens.at(-1)?.address ?? '/'))
  return !isSame(here(), entries)
}

/** Resolves when what changes at this moment is drawn. Framed pages close with their screen. */
const drawn = () => Promise.resolve().then(() => nextTick())

async function catchUp() {
  await drawn()
  while (!isSame(here(), wanted)) {
    // Too many changes in a short time are refused, by Safari with an error.
    if (!(await step().catch(() => false))) await wait(1000)
    await drawn()
  }
  following = undefined
  page = undefined
}

/** Leads the browser to this stack. */
export function follow(entries: Entry[]) {
  wanted = entries
  page ??= frames[0]
  following ??= catchUp()
}

export const leaveApp = () => history.back()

/** Opens a page in the place of the app. The browser would forget it if it still had to go back. */
export async function leaveFor(address: string) {
  await following
  location.assign(address)
}

/** Loads the page anew on the screen that is open. Resolves when that takes too long, or the browser has broken it off. */
export async function reloadApp() {
  await following
  location.reload()
  await wait(10_000)
}

/** Calls `moved` when the user has moved with the browser's own keys. */
export function followBrowser(moved: (entries: Entry[]) => void) {
  addEventListener('popstate', () => {
    const entries = here()
    const depth = goal?.depth ?? Infinity
    // The user's own step got in first, and ours is still to come.
    if (goal && entries.length > depth && !page?.closed) return
    goal?.reached()
    if (entries.length < depth) moved(entries)
  })
}
