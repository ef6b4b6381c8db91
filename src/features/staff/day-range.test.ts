import { h } from 'vue'
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import DayRange from './day-range.vue'

test('the first day of a span can be set after its last one, which the user can change next', async () => {
  const view = { render: () => h(DayRange, { begin: '2020-01-01', end: '2020-12-31' }) }
  const { page, tap } = openScreen(view, '/', {})
  await tap('2020-01-01')
  const years = [...page.querySelectorAll('[role=dialog][aria-hidden=false] li')].map(
    (each) => each.textContent,
  )
  expect(years).toContain('2026')
})

test('neither end of a span can be after its last day', async () => {
  const view = { render: () => h(DayRange, { begin: '', end: '', max: '2024-03-05' }) }
  const { page, tap } = openScreen(view, '/', {})
  for (const name of ['选择开始时间', '选择结束时间']) {
    await tap(name)
    const years = [...page.querySelectorAll('[role=dialog][aria-hidden=false] li')].map(
      (each) => each.textContent,
    )
    expect(years.filter((text) => text.length === 4).at(-1)).toBe('2024')
    await tap('取消')
  }
})
