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
  afterEach(() => {
    for (const popup of openPopups()) popup.close()
  })
}
