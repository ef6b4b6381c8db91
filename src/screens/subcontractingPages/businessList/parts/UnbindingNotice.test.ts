/*
 * Mounts the countdown to the moment when a customer leaves the salesman, at a set time, and
 * checks its text and how often it reports the end.
 */
import { h, nextTick, ref } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import UnbindingNotice from './UnbindingNotice.vue'

afterEach(() => vi.useRealTimers())

// From 09:00:00 to 12:04:05 two days later is 2 days and 03:04:05. An end one second ago leaves
// just the text and reports once.
test.each([
  ['shows the time left', '2026-03-07 12:04:05', '即将自动解绑2天03:04:05', 0],
  ['reports at once that the time is over', '2026-03-05 08:59:59', '即将自动解绑', 1],
])('the notice that a customer will leave the salesman %s', (_, time, text, ends) => {
  vi.setSystemTime('2026-03-05T09:00:00')
  const onEnded = vi.fn()
  const page = mount(UnbindingNotice, { text: '即将自动解绑', time, onEnded })
  expect(page.textContent).toBe(text)
  expect(onEnded).toHaveBeenCalledTimes(ends)
})

test('a customer who orders just in time stays longer, and the countdown follows', async () => {
  vi.setSystemTime('2026-03-05T09:00:00')
  const onEnded = vi.fn()
  const time = ref('2026-03-05 09:00:10')
  // The render function reads `time`, so a new value reaches the mounted notice as a changed prop,
  // without a new mount.
  const page = mount({ render: () => h(UnbindingNotice, { text: '', time: time.value, onEnded }) })
  expect(page.textContent).toBe('0天00:00:10')
  time.value = '2026-03-06 10:00:10'
  await nextTick()
  expect(page.textContent).toBe('1天01:00:10')
  expect(onEnded).not.toHaveBeenCalled()
})
