import { createApp, nextTick } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import PassPopup from './PassPopup.vue'

test('a certificate only grants the scopes that are still chosen at the end', async () => {
  const pass = vi.fn(() => Promise.resolve(true))
  const scopes = ['中药饮片', '中成药', '医疗器械'].map((name, index) => ({ name, type_id: index + 1 }))
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(PassPopup, { show: true, scopes, pass })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  for (const name of ['中药饮片', '中成药', '医疗器械', '中药饮片', '确定']) {
    await nextTick()
    const buttons = [...document.querySelectorAll('button')]
    buttons.find(({ textContent }) => textContent.trim() === name)?.click()
  }
  expect(pass).toHaveBeenCalledExactlyOnceWith('2,3')
})
