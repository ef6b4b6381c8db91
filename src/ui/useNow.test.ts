/*
 * Renders today's date in a small app and moves a fake clock past midnight twice: once with timers
 * running, once without.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { useToday } from './useNow'

test('an app that stays open past midnight, or comes to the front the next morning, shows the new day', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-05T23:59:30') })
  const page = document.createElement('div')
  const app = createApp({
    setup() {
      const today = useToday()
      return () => today.value
    },
  })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    vi.useRealTimers()
  })
  expect(page.textContent).toBe('2026-03-05')
  // Midnight is 30 seconds away and the date is renewed each minute, so the tick at 00:00:30
  // brings the new day.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(page.textContent).toBe('2026-03-06')
  // Timers stand still while the phone sleeps.
  vi.setSystemTime(new Date('2026-03-07T08:00'))
  // No timer has fired since the clock was moved, so only this return to the foreground can renew
  // the date.
  document.dispatchEvent(new Event('visibilitychange'))
  await nextTick()
  expect(page.textContent).toBe('2026-03-07')
})
