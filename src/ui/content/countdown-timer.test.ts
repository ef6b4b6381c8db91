import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import CountdownTimer from './countdown-timer.vue'

const hour = 3_600_000

test.each([
  [{ until: 50 * hour }, '02天02:00:00'],
  [{ until: 50 * hour, inHours: true }, '50:00:00'],
  [{ until: 2 * hour }, '02:00:00'],
])('a countdown with %o shows %s', ({ until, ...rest }, text) => {
  const screen = document.createElement('div')
  const app = createApp(CountdownTimer, { until: Date.now() + until, ...rest })
  app.mount(screen)
  onTestFinished(() => app.unmount())
  expect(screen.textContent).toBe(text)
})
