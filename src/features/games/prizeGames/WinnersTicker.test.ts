/*
 * Runs the list of winners on a fake clock and checks which prize is on top as time passes. `show`
 * prepares the clock, the motion setting and the list, and its readers query the page anew at each
 * call.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, shallowRef } from 'vue'
import { mount } from '@tests/mount'
import WinnersTicker from './WinnersTicker.vue'

const winners = (count: number, prize = '号奖品') =>
  Array.from({ length: count }, (_, index) => ({
    member_nick_name: '康宁大药房',
    create_time: Date.now() / 1000 - 7200,
    award_name: `${index + 1}${prize}`,
  }))

/** Shows winners. `first` is the prize of the one on top. */
function show(count: number, isCalm = false) {
  // This must precede `winners`, which reads the clock: 7200 seconds back is then exactly two
  // hours.
  vi.useFakeTimers({ now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  vi.stubGlobal('matchMedia', () => ({ matches: isCalm }))
  const list = shallowRef(winners(count))
  const page = mount({ render: () => h(WinnersTicker, { winners: list.value }) })
  const rows = () => [...page.querySelectorAll('li')].map(({ textContent }) => textContent)
  // The lookahead passes over the 2 in "2小时前" and takes the number before "号".
  return { list, rows, first: () => /\d+(?=号)/.exec(rows()[0] ?? '')?.[0] }
}

test('winners make room for others, until all have been on top', async () => {
  const { rows, first } = show(7)
  expect(rows()[0]).toBe('康******房2小时前获得 1号奖品')
  // The times fit a step about every two seconds: one by 3 s, six by 13 s, and a seventh by 15 s
  // that brings the first winner back.
  await vi.advanceTimersByTimeAsync(3000)
  expect(first()).toBe('2')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(first()).toBe('7')
  await vi.advanceTimersByTimeAsync(2000)
  expect(first()).toBe('1')
})

test.each([
  ['there is room for all', 6, false],
  ['the phone is set to less motion', 7, true],
])('winners stay where they are if %s', async (_, count, isCalm) => {
  const { first } = show(count, isCalm)
  await vi.advanceTimersByTimeAsync(9000)
  expect(first()).toBe('1')
})

test('new winners are on top', async () => {
  const { list, rows, first } = show(7)
  await vi.advanceTimersByTimeAsync(5000)
  expect(first()).toBe('3')
  list.value = winners(8, '号新奖品')
  await nextTick()
  expect(rows()).toHaveLength(8)
  expect(rows()[0]).toContain('1号新奖品')
})
