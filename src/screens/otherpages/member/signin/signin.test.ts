import { expect, test, vi } from 'vitest'
import { openScreens, relaunch, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Signin from './signin.vue'

const path = '/otherpages/member/signin/signin'
const points = '/otherpages/member/point/point'

test.each([
  ['', ['/', '/pages/member/index/index']],
  [`?back=${points}`, ['/', path, points]],
  [`?back=${points}&redirect=redirectTo`, ['/', points]],
])('the way back from a sign-in that was opened with %j', async (query, expected) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  relaunch({ path: '/', query: {} })
  openScreen(Signin, path + query, {})
  topScreen.value.navigateBack?.()
  await expect.poll(() => openScreens.value.map((screen) => screen.path)).toEqual(expected)
})
