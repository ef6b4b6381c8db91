/*
 * Drives the retries on a fake clock, with a callback that reports another loss each time, as if
 * the connection stayed down.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { startRetries } from './retries'

test('what was lost is asked for again after some seconds, then less often, and no more once it has come', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const again = vi.fn(() => retries.lost())
  const retries = startRetries(again)
  onTestFinished(retries.stop)
  retries.lost()
  vi.advanceTimersByTime(4000)
  expect(again).not.toHaveBeenCalled()
  vi.advanceTimersByTime(60_000)
  // The calls come after 5, 15 and 45 seconds. 64 have passed, and the next is due at 75.
  expect(again).toHaveBeenCalledTimes(3)
  retries.answered()
  vi.advanceTimersByTime(60_000)
  expect(again).toHaveBeenCalledTimes(3)
  // What gets lost later is asked for as soon as the first time.
  retries.lost()
  vi.advanceTimersByTime(6000)
  expect(again).toHaveBeenCalledTimes(4)
})
