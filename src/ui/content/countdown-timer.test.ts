import { expect, test } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@/platform/mount'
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
  const end = Date.now() + until
  expect(show(() => ({ until: end, ...rest })).textContent).toBe(text)
})

test('a countdown follows when its end is put off', async () => {
  const until = ref(Date.now() + hour)
  const screen = show(() => ({ until: until.value }))
  until.value = Date.now() + 30 * hour
  await nextTick()
  await nextTick()
  expect(screen.textContent).toBe('01天06:00:00')
})
