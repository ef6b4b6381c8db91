import { createApp, h, nextTick, ref } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import GoodsTabs from './goods-tabs.vue'

test('the texts of the tabs change with their data', async () => {
  const desc = ref('即将开始')
  const page = document.createElement('div')
  const tabs = () => [{ title: '08:00', desc: desc.value }]
  const app = createApp({ render: () => h(GoodsTabs, { modelValue: 0, tabs: tabs() }) })
  app.mount(page)
  onTestFinished(() => app.unmount())
  await nextTick()
  expect(page.textContent).toContain('即将开始')
  desc.value = '抢购中'
  await nextTick()
  expect(page.textContent).toContain('抢购中')
})
