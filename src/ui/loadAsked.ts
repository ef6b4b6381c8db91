import { isOnTop, reloadApp, topScreen } from '@/platform/screens'
import { keptInTab } from '@/platform/storage'
import { within } from '@/platform/wait'
import { cart } from '@/services/cart'
import { hasEntries } from './form/useLeaveQuestion'

/** The file that the app begins with. Each version has its own. */
const entryOf = (page: Document) => page.querySelector('script[type=module]')?.getAttribute('src')

/** The one that a reload would begin with. */
async function newestEntry() {
  const answer = await fetch(location.href, { cache: 'no-cache' })
  return entryOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
}

/** Those for which the page was loaded anew. */
const reloads = keptInTab('reloads', { entries: [''] })

/** Once for each: where it doesn't help, it would never end. Nor where nothing can be kept. */
function mayReloadFor(entry: string) {
  const { entries } = reloads.get() ?? { entries: [] }
  reloads.set({ entries: [...entries, entry] })
  return !entries.includes(entry) && reloads.get() !== undefined
}

/**
 * Loads code for which the user waits. The files of the open app are gone once a newer version has taken its place: then the
 * page loads anew, unless he has gone on, or would lose what he has entered.
 */
export async function loadAsked<Code>(load: () => Promise<Code>): Promise<Code> {
  const screen = topScreen.value
  try {
    return await load()
  } catch (error) {
    const entry = await within(5, newestEntry()).catch(() => undefined)
    if (!entry || entry === entryOf(document)) throw error
    await cart.saved()
    if (!isOnTop(screen) || hasEntries() || !mayReloadFor(entry)) throw error
    return reloadApp()
  }
}
