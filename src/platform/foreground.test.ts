/*
 * Switches the mocked visibility of the document and sends its change events, to check when
 * `whenInForeground` runs its handler.
 */
import { expect, test, vi } from 'vitest'
import { whenInForeground } from './foreground'

test('what the user has to see waits until the app is in front, and then shows once', () => {
  const shown = vi.fn()
  const state = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  const changes = () => document.dispatchEvent(new Event('visibilitychange'))
  whenInForeground(shown)
  changes()
  expect(shown).not.toHaveBeenCalled()
  state.mockReturnValue('visible')
  changes()
  // The listener removed itself at the first change, so this one adds no call.
  changes()
  expect(shown).toHaveBeenCalledOnce()
  whenInForeground(shown)
  expect(shown).toHaveBeenCalledTimes(2)
})
