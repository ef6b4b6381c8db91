import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import SignInDays from './SignInDays.vue'

test.each([
  ['of a new member', 0, 30],
  ['before the last day', 29, 30],
  ['as long as the cycle', 30, 35],
])('with a streak %s, the next day can still be seen', (_, streak, days) => {
  const page = document.createElement('div')
  const app = createApp(SignInDays, { cycle: 30, rule: [{ day: 0, point: 5, growth: 0 }], streak })
  app.mount(page)
  onTestFinished(() => app.unmount())
  expect(page.querySelectorAll('li')).toHaveLength(days)
  expect(page.querySelectorAll('.sign-in-days__signed')).toHaveLength(streak)
})
