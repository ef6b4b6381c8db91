import { expect, onTestFinished, test } from 'vitest'
import { createApp, nextTick } from 'vue'
import MomentChoice from './moment-choice.vue'

test.each([
  ['date', '2026-03-01', {}, '2026-03-01'],
  ['date', '', { max: '2020-05-06' }, '2020-05-06'],
  ['date', '', { min: '2090-05-06' }, '2090-05-06'],
  ['month', '2024-02', {}, '2024-02'],
  ['time', '09:05', {}, '09:05'],
  ['datetime', '2026-03-01 09:30:00', {}, '2026-03-01 09:30'],
] as const)(
  'the wheels for a %s that is “%s”, with the limits %o, begin at %s',
  async (type, moment, limits, first) => {
    const page = document.body.appendChild(document.createElement('div'))
    const app = createApp(MomentChoice, {
      type,
      modelValue: moment,
      label: '',
      placeholder: '请选择',
      ...limits,
    })
    app.mount(page)
    onTestFinished(() => {
      app.unmount()
      page.remove()
    })
    page.querySelector('button')?.click()
    await nextTick()
    await nextTick()
    expect(page.querySelector('[role=status]')?.textContent).toBe(first)
  },
)
