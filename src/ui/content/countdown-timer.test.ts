/*
 * Mounts the countdown with an end time and reads its text: as drawn at first, after the end has
 * moved, and while fake time runs out. The last test also counts how often the top screen's `show`
 * handlers run.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import { topScreen } from '@/platform/screens'
import CountdownTimer from './countdown-timer.vue'

const hour = 3_600_000

function show(props: () => { until: number; inHours?: boolean }) {
  return mount({ render: () => h(CountdownTimer, props()) })
}

test.each([
  [{ until: 50 * hour }, '02天02:00:00'],
  [{ until: 50 * hour, inHours: true }, '50:00:00'],
  [{ until: 2 * hour }, '02:00:00'],
])('a countdown with %o shows %s', ({ until, ...rest }, text) => {
  // A few milliseconds pass before the text is drawn, yet the full 50 hours are expected, so a
  // started second counts as whole.
  const end = Date.now() + until
  expect(show(() => ({ until: end, ...rest })).textContent).toBe(text)
})

test('a countdown follows when its end is put off', async () => {
  const until = ref(Date.now() + hour)
  const screen = show(() => ({ until: until.value }))
  // 30 hours are one day and 6 hours.
  until.value = Date.now() + 30 * hour
  await nextTick()
  await nextTick()
  expect(screen.textContent).toBe('01天06:00:00')
})

test('when the time is over, the screen is brought up to date once', async () => {
  vi.useFakeTimers()
  const update = vi.fn()
  const { show: handlers } = topScreen.value.events
  handlers.add(update)
  onTestFinished(() => {
    handlers.delete(update)
    vi.useRealTimers()
  })
  // The fake timers replace `Date` too, so this end and the advanced time share one clock.
  const end = Date.now() + 3000
  const screen = show(() => ({ until: end }))
  // 100 ms are left, which still show as one second.
  await vi.advanceTimersByTimeAsync(2900)
  expect([screen.textContent, update.mock.calls.length]).toEqual(['00:00:01', 0])
  // A whole minute more, to show that the handlers don't run again with later ticks.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([screen.textContent, update.mock.calls.length]).toEqual(['00:00:00', 1])
})
