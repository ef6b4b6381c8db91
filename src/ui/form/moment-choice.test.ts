/*
 * Opens the wheels for a date, month or time and turns them by tap or key, then checks what they
 * show and what they choose. `open` mounts the field and taps its button; `tap` waits for the
 * redraw, so each step sees the result of the one before.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, type Component } from 'vue'
import { mount } from '@tests/mount'
import DateRow from './date-row.vue'
import MomentChoice from './moment-choice.vue'

async function open(props: object, view: Component = MomentChoice) {
  const chosen = vi.fn()
  const page = mount(view, {
    label: '',
    placeholder: '请选择',
    'onUpdate:modelValue': chosen,
    ...props,
  })
  const tap = async (button: string) => {
    page.querySelector<HTMLElement>(button)?.click()
    await nextTick()
    await nextTick()
  }
  await tap('button')
  return { page, chosen, tap }
}

// Without a value, a limit decides the start: 2020-05-06 as the latest day, 2090-05-06 as the
// earliest. In 2090 there is no earlier year to turn to, so the choice stays the same.
test.each([
  ['date', '2026-03-18', {}, '2026-03-18', '2025-03-18'],
  ['date', '', { max: '2020-05-06' }, '2020-05-06', '2019-05-06'],
  ['date', '', { min: '2090-05-06' }, '2090-05-06', '2090-05-06'],
  ['month', '2024-02', {}, '2024-02', '2023-02'],
  ['time', '09:05', {}, '09:05', '08:05'],
  ['datetime', '2026-03-18 09:30:00', {}, '2026-03-18 09:30', '2025-03-18 09:30:00'],
] as const)(
  'the wheels for a %s that is “%s”, with the limits %o, begin at %s. Turned back once, they choose %s',
  async (type, modelValue, limits, first, moment) => {
    const { page, chosen, tap } = await open({ type, modelValue, ...limits })
    expect(page.querySelector('[role=status]')?.textContent).toBe(first)
    // Finds the option right before the selected one, in the first wheel that has one: the year,
    // or the hour for a time.
    const turnBack = () => tap('li:has(+ .van-picker-column__item--selected)')
    await turnBack()
    await tap('.van-picker__cancel')
    const isHidden = () => page.querySelector('[role=dialog]')?.ariaHidden
    expect(isHidden()).toBe('true')
    expect(chosen).not.toHaveBeenCalled()
    // Cancelling has to discard the first turn. If it were kept, the second would lead two steps
    // back instead of one.
    await tap('button')
    await turnBack()
    await tap('.van-picker__confirm')
    // The time follows the date.
    if (type === 'datetime') await tap('.van-picker__confirm')
    expect(chosen.mock.calls).toEqual([[moment]])
    expect(isHidden()).toBe('true')
  },
)

// At 09 the minutes run from 30 to 59, which makes 30; at 11 from 00 to 15, which makes 16.
test.each([
  ['10:00', ['09', '10', '11'], 60],
  ['09:40', ['09', '10', '11'], 30],
  ['11:05', ['09', '10', '11'], 16],
])(
  'at %s, a store that is open from 09:30 to 11:15 offers the hours %o, and %i minutes',
  async (modelValue, hours, count) => {
    const { page } = await open({ type: 'time', modelValue, hours: ['09:30', '11:15'] })
    const wheels = [...page.querySelectorAll('.van-picker-column')]
    const [first, second] = wheels.map((wheel) =>
      [...wheel.querySelectorAll('.van-picker-column__item')].map((option) => option.textContent),
    )
    expect([first, second?.length]).toEqual([hours, count])
  },
)

test.each([
  [{ max: '2020-05-06' }, '2020-05-06'],
  [{ min: '2090-05-06' }, '2090-05-06'],
])('the wheels of a form row with the limit %o begin at %s', async (limit, first) => {
  const { page } = await open({ modelValue: '', ...limit }, DateRow)
  expect(page.querySelector('[role=status]')?.textContent).toBe(first)
})

test('with a keyboard, the arrows turn the wheels and lead from one to the next, and Enter confirms', async () => {
  const { page, chosen } = await open({ modelValue: '2026-03-05' })
  page.querySelector<HTMLElement>('.van-picker-column__item--selected')?.focus()
  // From 2026-03-05: down to 2027, right to the month, up to 02, right to the day, down to 06,
  // left to the month again, and Enter confirms from there. Each key goes to whatever has the
  // focus, so the wheels must move it along.
  for (const key of ['ArrowDown', 'ArrowRight', 'ArrowUp', 'ArrowRight', 'ArrowDown', 'ArrowLeft', 'Enter']) {
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))
    await nextTick()
    await nextTick()
  }
  expect(chosen.mock.calls).toEqual([['2027-02-06']])
})
