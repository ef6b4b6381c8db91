import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { topScreen } from '@/platform/screens'
import { redirectTo, returnRoute } from '@/services/util'
// Here already, so that the first opening doesn't wait for it.
import './parts/LoginPrompt.vue'
import QxLogin from './qx-login.vue'

const prompt = ref<InstanceType<typeof QxLogin>>()
const app = createApp({ render: () => h(QxLogin, { ref: prompt }) })
app.use(createPinia())
app.mount(document.body)

/** Taps the prompt's way to the login; what the login is told about the way back. */
async function logIn() {
  const button = await vi.waitUntil(() =>
    document.querySelector<HTMLElement>('[role="dialog"]:not([style*="none"]) .button--primary'),
  )
  button.click()
  expect(topScreen.value.path).toBe('/otherpages/login/login/login')
  return topScreen.value.query.back
}

test('the login knows the way back to the letter, also from a prompt that is opened again', async () => {
  prompt.value?.open()
  expect(await logIn()).toBeUndefined()

  for (const route of ['/pages/goods/list/list?keyword=%E7%BB%B4C%26%E9%92%99%205%25&page=2', undefined]) {
    prompt.value?.open(route)
    redirectTo(returnRoute(await logIn()) ?? '', {}, 'reLaunch')
    expect(topScreen.value.query).toEqual({ keyword: '维C&钙 5%', page: '2' })
  }
  await vi.dynamicImportSettled()
})
