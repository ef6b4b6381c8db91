/*
 * Mounts one login prompt in an app of its own and checks the `back` parameter that it hands to
 * the login. `logIn` presses the primary button and returns that parameter; the test follows it
 * back and compares the query with the one it started from.
 */
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { topScreen } from '@/platform/screens'
import { redirectTo, returnRoute } from '@/services/util'
// Preloads the prompt's chunk.
import './LoginPrompt.vue'
import QxLogin from './qx-login.vue'

const prompt = ref<InstanceType<typeof QxLogin>>()
const app = createApp({ render: () => h(QxLogin, { ref: prompt }) })
app.use(createPinia())
app.mount(document.body)

/** Goes to the login from the prompt and returns the `back` parameter it got. */
async function logIn() {
  // The dialog may appear late, and one hidden by its style doesn't count.
  const button = await vi.waitUntil(() =>
    document.querySelector<HTMLElement>('[role="dialog"]:not([style*="none"]) .button--primary'),
  )
  button.click()
  expect(topScreen.value.path).toBe('/otherpages/login/login/login')
  return topScreen.value.query.back
}

test('the login gets the exact way back, also after reopening the prompt', async () => {
  prompt.value?.open()
  expect(await logIn()).toBeUndefined()

  // The second round gives no route and must still lead back to the same query.
  for (const route of ['/pages/goods/list/list?keyword=%E7%BB%B4C%26%E9%92%99%205%25&page=2', undefined]) {
    prompt.value?.open(route)
    redirectTo(returnRoute(await logIn()) ?? '', {}, 'reLaunch')
    expect(topScreen.value.query).toEqual({ keyword: '维C&钙 5%', page: '2' })
  }
  await vi.dynamicImportSettled()
})
