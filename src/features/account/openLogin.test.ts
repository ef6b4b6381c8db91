/*
 * Answers the login prompt on different screens and checks which return route reaches the login.
 * `prompt` opens it, closes the popup with the answer and waits until `openLogin` has acted on it.
 * Each `relaunch` puts a new screen on top, and a route is remembered per screen.
 */
import { expect, test, vi } from 'vitest'
import { relaunch, topScreen } from '@/platform/screens'
import { redirectTo, returnRoute } from '@/services/navigation'
import { openPopups } from '@tests/openPopups'
import { openLogin } from './openLogin'
// Loaded before the test, which wouldn't wait long enough for it.
import './qx-login.vue'

/** Opens the prompt and answers it. */
async function prompt(wantsToLogIn: boolean, route?: string) {
  const answered = openLogin(route)
  const popup = await vi.waitUntil(() => openPopups()[0])
  popup.close(wantsToLogIn)
  await answered
}

test('the login gets the exact return route, which a screen only has to give once', async () => {
  relaunch({ path: '/pages/member/index/index', query: {} })
  await prompt(true)
  expect(topScreen.value).toMatchObject({ path: '/otherpages/login/login/login', query: {} })

  relaunch({ path: '/pages/goods/list/list', query: {} })
  // A refusal keeps the route all the same, which lets the next prompt on this screen go without
  // one.
  await prompt(false, '/pages/goods/list/list?keyword=%E7%BB%B4C%26%E9%92%99%205%25&page=2')
  expect(topScreen.value.path).toBe('/pages/goods/list/list')
  await prompt(true)
  redirectTo(returnRoute(topScreen.value.query.back) ?? '', {}, 'reLaunch')
  expect(topScreen.value.query).toEqual({ keyword: '维C&钙 5%', page: '2' })
})
