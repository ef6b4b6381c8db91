/*
 * Drives the countdown with fake timers and a fake clock, which can be moved apart to imitate a
 * sleeping phone. Each test gets a new countdown in its own effect scope, and stopping the scope
 * does what unmounting a component would do. `finished` is shared and is cleared after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { useCountdown } from './useCountdown'

const finished = vi.fn()
let scope: EffectScope
let countdown: ReturnType<typeof useCountdown>

beforeEach(() => {
  // Starts 300 ms past a whole second, so ticks have to follow the deadline and not the clock's
  // full seconds.
  vi.useFakeTimers({ now: 1_700_000_000_300 })
  scope = effectScope()
  scope.run(() => {
    countdown = useCountdown(finished)
  })
})
afterEach(() => {
  scope.stop()
  finished.mockClear()
  vi.useRealTimers()
})

test('counts by the clock, even after a sleep, and finishes once', () => {
  const { start, seconds, parts } = countdown
  start(120)
  expect(seconds.value).toBe(120)
  vi.advanceTimersByTime(1000)
  expect(seconds.value).toBe(119)

  // While a phone sleeps its clock goes on, but timers don't.
  vi.setSystemTime(Date.now() + 59_000)
  document.dispatchEvent(new Event('visibilitychange'))
  // Of 120 seconds, 1 passed with timers and 59 without, which leaves 60.
  expect(parts.value).toEqual({ d: '00', h: '00', i: '01', s: '00' })

  vi.advanceTimersByTime(60_000)
  expect(seconds.value).toBe(0)
  vi.advanceTimersByTime(60_000)
  expect(finished).toHaveBeenCalledOnce()
})

test('a new start replaces the old one, and a stopped or disposed countdown never finishes', () => {
  const { start, startUntil, seconds } = countdown
  start(5)
  startUntil(Date.now() + 60_000)
  vi.advanceTimersByTime(10_000)
  // The first countdown would have ended after 5 seconds; 50 is what the second has left of 60.
  expect(seconds.value).toBe(50)
  startUntil(Date.now() - 1)
  expect(seconds.value).toBe(0)
  start(5)
  scope.stop()
  vi.advanceTimersByTime(60_000)
  expect(finished).not.toHaveBeenCalled()
  // Stopping the scope also has to clear the pending tick, not just silence `finished`.
  expect(vi.getTimerCount()).toBe(0)
})

test('a countdown’s end takes effect a moment late, because the shop may notice it later than the phone', () => {
  countdown.start(2)
  vi.advanceTimersByTime(2400)
  // Zero is reached after 2000 ms, but `finished` is due only at 3000 ms, so at 2400 ms it hasn't
  // been called.
  expect([countdown.seconds.value, finished.mock.calls.length]).toEqual([0, 0])
  vi.advanceTimersByTime(2000)
  expect(finished).toHaveBeenCalledOnce()
})
