import { whileCovered } from '@/platform/dialogs'
import { isOnTop, reloadApp, topScreen } from '@/platform/screens'
import { keptInTab } from '@/platform/storage'
import { within } from '@/platform/wait'
import { cart } from '@/services/cart'
import { hasEntries } from './form/useLeaveQuestion'

/** The file that the app begins with. Each version has its own, and a page without the manifest, such as a hotel's login, none. */
const entryOf = (page: Document) =>
  page.querySelector('[href$="app.webmanifest"] ~ script[type=module]')?.getAttribute('src')

/** The one that a reload would begin with. */
async function newestEntry() {
  const answer = await fetch(location.href, { cache: 'no-cache' })
  return entryOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
}

const reload = keptInTab('reload', { entry: '' })
/** The one for which this page was loaded anew. Where that hasn't helped, it would never end. */
const tried = reload.get()?.entry
// It has helped. The browser may still restore an older page in this tab, for which it has to help again.
if (tried === entryOf(document)) reload.remove()

let taps = 0
/** What lies over the screen, or in its place. Who taps there still waits. */
const covers = '.app__guard, .notice-mask, .placeholder'
const count = ({ target }: Event) => {
  if (!(target instanceof Element && target.closest(covers))) taps++
}
addEventListener('click', count, { capture: true })

/**
 * Loads code for which the user waits. The files of the open app are gone once a newer version has taken its place: then the
 * page loads anew, unless he has gone on, or would lose what he has entered.
 */
export async function loadAsked<Code>(load: () => Promise<Code>): Promise<Code> {
  const screen = topScreen.value
  const before = taps
  try {
    return await load()
  } catch (error) {
    const entry = await within(5, newestEntry()).catch(() => undefined)
    if (!entry || [entryOf(document), tried].includes(entry)) throw error
    await cart.saved()
    if (!isOnTop(screen) || taps !== before || hasEntries()) throw error
    reload.set({ entry })
    // Nothing may begin that it would break off, such as a payment.
    if (reload.get()?.entry === entry) await whileCovered('', reloadApp)
    throw error
  }
}
