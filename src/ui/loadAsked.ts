import { whileCovered } from '@/platform/dialogs'
import { isOnTop, reloadApp, topScreen } from '@/platform/screens'
import { keptInTab } from '@/platform/storage'
import { within } from '@/platform/wait'
import { cart } from '@/services/cart'
import { hasEntries } from './form/useLeaveQuestion'

/** The app's first file, with a new name in each version. Absent in other pages, such as the login of a hotel's Wi-Fi. */
const entryOf = (page: Document) =>
  page.querySelector('[href$="app.webmanifest"] ~ script[type=module]')?.getAttribute('src')

/** The first file of the version that a reload would bring. */
async function newestEntry() {
  const answer = await fetch(location.href, { cache: 'no-cache' })
  return entryOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
}

const reload = keptInTab('reload', { entry: '' })
/** The first file of the version that this page was reloaded for. If that didn't help, more reloads would never end. */
const tried = reload.get()?.entry
// The reload has helped. The browser may still restore an older page in this tab, which then needs a reload again.
if (tried === entryOf(document)) reload.remove()

let taps = 0
/** What covers the screen or takes its place. A user who taps there is still waiting. */
const covers = '.app__guard, .notice-mask, .placeholder'
const count = ({ target }: Event) => {
  if (!(target instanceof Element && target.closest(covers))) taps++
}
addEventListener('click', count, { capture: true })

/**
 * Loads code that the user is waiting for. Once a newer version of the app has replaced the open one, the files of the
 * open one are gone. Then the page reloads, unless the user has gone on or would lose entries.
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
    // Covered, so that the user can't begin something that the reload would break off, such as a payment.
    if (reload.get()?.entry === entry) await whileCovered('', reloadApp)
    throw error
  }
}
