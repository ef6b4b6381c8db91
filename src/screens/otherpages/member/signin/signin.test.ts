/*
 * Opens the sign-in screen above the start screen, calls the top screen's `navigateBack`, and
 * compares the whole stack of paths. With `redirect=redirectTo` the linked screen takes the place
 * of `path`; with `back` alone it lies above it, so the sign-in stays in the stack.
 */
import { expect, test, vi } from 'vitest'
import { openScreens, relaunch, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Signin from './signin.vue'

const path = '/otherpages/member/signin/signin'
const points = '/otherpages/member/point/point'

test.each([
  ['to the account', '', ['/', '/pages/member/index/index']],
  ['to the screen that its link names', `?back=${points}`, ['/', path, points]],
  ['to the screen that takes its place', `?back=${points}&redirect=redirectTo`, ['/', points]],
])('the title bar leads from a sign-in %s', async (_, query, expected) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  relaunch({ path: '/', query: {} })
  openScreen(Signin, path + query, {})
  topScreen.value.navigateBack?.()
  await expect.poll(() => openScreens.value.map((screen) => screen.path)).toEqual(expected)
})
