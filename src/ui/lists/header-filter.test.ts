/*
 * Mounts the tabs of a header over a ref and checks which events a tap causes and which texts the
 * tabs show. A change updates the model before the click is reported, while a tap on the current
 * tab is reported separately.
 */
import { expect, test } from 'vitest'
import { h, nextTick, ref, type VNode } from 'vue'
import { mount } from '@tests/mount'
import HeaderFilter from './header-filter.vue'

/** Returns the tabs. */
async function open(render: () => VNode) {
  const page = mount({ render })
  await nextTick()
  return [...page.querySelectorAll<HTMLElement>('[role=tab]')]
}

const textsOf = (tabs: HTMLElement[]) => tabs.map(({ textContent }) => textContent.trim())

test('a different tab and another tap on the same tab are told apart', async () => {
  const state = ref('all')
  const events: string[] = []
  const tabs = await open(() =>
    h(HeaderFilter<string>, {
      option: [
        { state: 'all', text: '全部' },
        { state: 'open', text: '待付款', badge: '3' },
      ],
      modelValue: state.value,
      'onUpdate:modelValue': (next: string) => (state.value = next),
      // Records the model and not the event's own value, so a click that came before the update
      // would leave the old state here.
      onClick: () => events.push(state.value),
      onAgain: () => events.push('again'),
    }),
  )
  expect(textsOf(tabs)).toEqual(['全部', '待付款 3'])
  // The first tap changes to open, the second hits the same tab and gives again, and the last one
  // goes back to all.
  for (const place of [1, 1, 0]) {
    tabs[place]?.click()
    await nextTick()
  }
  expect(events).toEqual(['open', 'again', 'all'])
})

test('the tabs follow when their texts and numbers change', async () => {
  const option = ref([
    { state: 0, text: '待结算', badge: '3' },
    { state: 1, text: '已结算', badge: '' },
  ])
  const tabs = await open(() => h(HeaderFilter<number>, { option: option.value, modelValue: 0 }))
  expect(textsOf(tabs)).toEqual(['待结算 3', '已结算'])
  option.value = [
    { state: 0, text: '待结算', badge: '' },
    { state: 1, text: '已到账', badge: '12' },
  ]
  await nextTick()
  // The tabs were queried before the change, so the same elements must have taken the new texts.
  // An empty badge leaves nothing behind its text.
  expect(textsOf(tabs)).toEqual(['待结算', '已到账 12'])
})
