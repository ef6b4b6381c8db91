/*
 * Taps the tabs in turn and records which tab the model holds at the moment the change is
 * reported. A list that loads on that event relies on the model being updated first.
 */
import { expect, test } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import ChoiceTabs from './choice-tabs.vue'

test('a list that loads after a change of its tab already knows the new one', async () => {
  const chosen = ref('all')
  const loaded: string[] = []
  const page = mount({
    render: () =>
      h(ChoiceTabs<string>, {
        choices: [
          { id: 'all', name: '全部' },
          { id: 'used', name: '已使用' },
          { id: 'over', name: '已过期' },
        ],
        modelValue: chosen.value,
        'onUpdate:modelValue': (next: string) => (chosen.value = next),
        onChange: () => loaded.push(chosen.value),
      }),
  })
  await nextTick()
  const tabs = [...page.querySelectorAll<HTMLElement>('[role=tab]')]
  // The second tap on place 2 selects nothing new, so four taps lead to three loads.
  for (const place of [2, 2, 1, 0]) {
    tabs[place]?.click()
    await nextTick()
    expect(tabs.findIndex(({ ariaSelected }) => ariaSelected === 'true')).toBe(place)
  }
  expect(loaded).toEqual(['over', 'used', 'all'])
})
