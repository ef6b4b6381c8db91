/*
 * Checks that the success screen ends the login only if the shop reports status 1, and otherwise
 * leads to the screen that fits the status, with the login kept.
 */
import { expect, test } from 'vitest'
import { handleBack, openScreens, topScreen } from '@/platform/screens'
import { isLoggedIn } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import CancelSuccess from './cancelsuccess.vue'

const open = (status: number) =>
  openScreen(CancelSuccess, '/otherpages/member/cancelsuccess/cancelsuccess', {
    'membercancel/info': { status },
  })

test.each([
  ['the button', (tap: (name: string) => Promise<void>) => tap('返回首页')],
  ['the back key', () => handleBack()],
])('from a closed account, %s leads home, and nothing of the account is left below', async (_, leave) => {
  const { shows, tap } = open(1)
  await shows('您已成功注销账号')
  // The login has ended by the time the text shows, before the member leaves the screen.
  expect(isLoggedIn()).toBe(false)
  await leave(tap)
  // The whole stack is compared, so a screen left below home would fail the test.
  await expect.poll(() => openScreens.value.map(({ path }) => path)).toEqual(['/pages/index/index/index'])
})

test.each([
  ['refused', -1, 'cancelrefuse/cancelrefuse'],
  ['still under review', 0, 'cancelstatus/cancelstatus'],
])('an account whose closing is %s stays open', async (_, status, path) => {
  open(status)
  await expect.poll(() => topScreen.value.path).toBe(`/otherpages/member/${path}`)
  expect(isLoggedIn()).toBe(true)
})
