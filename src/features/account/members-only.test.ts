/*
 * Puts a plain text behind the members-only wrapper and follows a visitor through the question,
 * the button and the redirect to the login. `visit` opens the screen; the tests then answer the
 * popup or log in through the session, and read the text or the address on top.
 */
import { h } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { beginLogin, endLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { openPopups } from '@tests/openPopups'
import MembersOnly from './members-only.vue'

const path = '/otherpages/member/coupon/coupon'

/** A visitor opens a screen for members. */
function visit(asks: boolean) {
  const props = { text: '登录后查看优惠券', back: `${path}?related_id=9`, asks }
  const Screen = {
    setup() {
      // Logs out before the wrapper is rendered, so a login left by another test can't let the
      // visitor in.
      endLogin()
      return () => h(MembersOnly, props, () => '我的优惠券')
    },
  }
  return openScreen(Screen, path, {})
}
const decodedAddress = () => decodeURIComponent(decodeURIComponent(formatAddress(topScreen.value)))
const login = `/otherpages/login/login/login?back=${path}?related_id=9`
test('a visitor is asked once whether to log in, and then finds a button for it', async () => {
  const { text, tap, comeBack } = visit(true)
  const question = await vi.waitUntil(() => openPopups()[0])
  question.close(false)
  await expect.poll(text).toBe('登录后查看优惠券去登录')
  comeBack()
  expect(openPopups()).toEqual([])
  await tap('去登录')
  expect(decodedAddress()).toBe(login)
})

test('a visitor who has logged in meanwhile sees the screen', async () => {
  const { text, comeBack } = visit(true)
  const question = await vi.waitUntil(() => openPopups()[0])
  question.close(false)
  // Registered before the login, so that the session also ends if an expectation below fails.
  onTestFinished(endLogin)
  beginLogin('token')
  comeBack()
  await expect.poll(text).toBe('我的优惠券')
})

test('where nobody stays without a login, a visitor gets there at once', () => {
  // Nothing is awaited here, so the redirect has to happen while the screen opens.
  visit(false)
  expect(decodedAddress()).toBe(login)
})
