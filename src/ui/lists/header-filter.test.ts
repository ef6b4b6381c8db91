import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import HeaderFilter from './header-filter.vue'

test('a different tab and another tap on the same tab are told apart', async () => {
  const state = ref('all')
  const events: string[] = []
  const app = createApp({
    render: () =>
      h(HeaderFilter<string>, {
        option: [
          { state: 'all', text: '全部' },
          { state: 'open', text: '待付款', badge: '3' },
        ],
        modelValue: state.value,
        'onUpdate:modelValue': (next: string) => (state.value = next),
        onClick: () => events.push(state.value),
        onAgain: () => events.push('again'),
      }),
  })
  const page = document.createElement('div')
  app.mount(page)
  onTestFinished(() => app.unmount())
  await nextTick()
  const tabs = [...page.querySelectorAll<HTMLElement>('[role=tab]')]
  expect(tabs.map(({ textContent }) => textContent.trim())).toEqual(['全部', '待付款 3'])
  for (const place of [1, 1, 0]) {
    tabs[place]?.click()
    await nextTick()
  }
  expect(events).toEqual(['open', 'again', 'all'])
})
