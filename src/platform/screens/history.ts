import { nextTick } from 'vue'
import { readAs } from '@/platform/json'
import { wait } from '@/platform/wait'

/**
 * Keeps the browser's history in step with the stack of screens. There is one entry per screen, and each contains the
 * stack up to it, so that a reload and the forward key find the way back.
 *
 * The screens change at once, but the browser goes back asynchronously, and the user may move meanwhile. So no moves are
 * planned ahead: until the browser is where it should be, it is brought one step nearer from wherever it is.
 */
const noEntry = { id: '', address: '' }
export type Entry = typeof noEntry

/** Kept here, because moves may still be under way when the page is gone. */
const { history, location } = window

/** The address of the app, without the last slash. */
const base = import.meta.env.BASE_URL.replace(/\/$/, '')

/** The stack at the browser's current entry. An address that was opened from outside has no id. */
export function here(): Entry[] {
  const { screens } = readAs(history.state, { screens: [noEntry] })
  if (!screens.length) return [{ id: '', address: location.pathname.slice(base.length) + location.search }]
  // After steps back in a framed page, Safari shows the entry below with the state of the one that was left.
  const top = screens.findLastIndex(
    ({ address }) => new URL(base + address, location.href).href === location.href,
  )
  return top < 0 ? screens : screens.slice(0, top + 1)
}

/** How many entries two stacks have in common, counted from the bottom. */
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

/** A framed page. Each step of the user in it adds an entry that looks like that of its screen. */
let page: Window | undefined

/** The entry that the browser is going back to, by its number of screens. */
let goal: { depth: number; reached: () => void } | undefined

/** Resolves with false when the browser doesn't move. In a restored tab the entries below may be missing. */
async function goBackTo(depth: number) {
  const entries = here()
  let steps = entries.length - depth
  if (page?.closed) {
    // Going back through the steps in a closed page fires no event, unless the browser starts from a different entry. This adds
    // one.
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

/** Brings the browser one step nearer. Resolves with false when the browser has refused the step. */
async function step() {
  const entries = here()
  const alike = alikeIn(wanted, entries)
  // The lowest entry that differs is overwritten. The entries of a closed page all look alike, so they all go.
  const ofPage = entries.findIndex(({ address }) => address === entries.at(-1)?.address)
  const depth = page?.closed ? Math.max(1, Math.min(ofPage, alike)) : Math.min(wanted.length, alike + 1)
  if (entries.length > depth && (await goBackTo(depth))) return true
  page = undefined
  const screens = wanted.slice(0, alike + 1)
  const mode = entries.length > alike ? 'replaceState' : 'pushState'
  history[mode]({ screens }, '', base + (screens.at(-1)?.address ?? '/'))
  return !isSame(here(), entries)
}

/** Resolves when the changes of this moment are drawn. Only then is the framed page of a closed screen closed, too. */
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

/** Opens a page in the place of the app. A step back that is still under way would cancel that. */
export async function leaveFor(address: string) {
  await following
  location.assign(address)
}

/** Reloads the app on the open screen. Only resolves if that takes too long or the browser has cancelled it. */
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
