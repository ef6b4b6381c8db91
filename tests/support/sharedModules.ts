import { afterAll, afterEach, vi } from 'vitest'
import { dropLogin } from '@/services/session'

// The files of unit tests share their modules. With a new login, none waits for a question that an earlier one has asked.
dropLogin()

// A file may read the address of its page before its first test.
afterAll(() => void vi.unstubAllGlobals())

// Tests of the development shop have no page.
if (globalThis.document) {
  // jsdom has no layout.
  Element.prototype.scrollIntoView = () => undefined
  Element.prototype.scrollTo = () => undefined
  // It loads no pictures either.
  HTMLImageElement.prototype.decode = () => Promise.resolve()
  const { openPopups } = await import('./openPopups.ts')
  const { notice } = await import('@/platform/dialogs/dialogs')
  const { keptScreens } = await import('@/platform/screens')
  afterEach(() => {
    for (const popup of openPopups()) popup.close()
    // A later test would take the last toast for its own, and find a tab with the parameters of this test.
    notice.title = ''
    for (const screen of keptScreens.value) Object.assign(screen, { query: {} })
  })
}
