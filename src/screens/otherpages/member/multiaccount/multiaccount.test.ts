/*
 * Opens the account list and checks switching: what a refusal leaves behind, what happens to a
 * late answer, and that no account is listed twice. The notice and the stored token are shared by
 * the whole program, so the tests reset or compare them around each step.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { push } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { storedToken } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Accounts from './index.vue'

test('an owner of three accounts can switch to each of the others, even after a refusal', async () => {
  const account = (member_id: number) => ({
    member_id,
    nickname: `分店${member_id}`,
    mobile: `1380000000${member_id}`,
  })
  const { page, sentTo } = openScreen(Accounts, '/otherpages/member/multiaccount/index', {
    'MultiAccount/lists': { group_list: [account(1), { ...account(2), is_current_member: 1 }, account(3)] },
    'login/login': { code: -1, message: '账号已停用' },
  })
  const cards = () => [...page.querySelectorAll('article')]
  const texts = () => cards().map(({ textContent }) => textContent.replace(/\s/g, ''))
  await expect
    .poll(texts)
    .toEqual(['分店113800000001切换', '分店213800000002当前登录用户', '分店313800000003切换'])
  const states = () => [...page.querySelectorAll('button')].map(({ disabled }) => disabled)
  for (const place of [2, 0]) {
    // Both refusals have the same text, so without this the second check would pass on the first
    // notice.
    notice.title = ''
    cards()[place]?.querySelector('button')?.click()
    await expect.poll(() => notice.title).toBe('账号已停用')
    // The buttons must be usable again after a refusal, or the next click in the loop would do
    // nothing. The present account's stays disabled.
    await expect.poll(states).toEqual([false, true, false])
  }
  expect(sentTo('login/login').map(({ member_id }) => member_id)).toEqual(['3', '1'])
})

test('an owner who leaves the screen before the shop has answered keeps the present account', async () => {
  // Replaced as soon as the promise below is created, so the test decides when the login is
  // answered.
  let answer = (_login: object) => {}
  const { tap } = openScreen(Accounts, '/otherpages/member/multiaccount/index', {
    'MultiAccount/lists': { group_list: [{ member_id: 3, nickname: '分店3' }] },
    'login/login': new Promise((resolve) => (answer = resolve)),
  })
  const before = storedToken()
  await tap('切换')
  // Shows that the login is under way before the owner leaves.
  await expect.poll(() => notice.shown).toBe(true)
  push({ path: '/pages/goods/list/list', query: {} })
  answer({ token: 'other' })
  // Waits until the late answer has been dealt with. Comparing the token earlier would prove
  // nothing.
  await expect.poll(() => notice.shown).toBe(false)
  expect(storedToken()).toBe(before)
})

test('an owner of many accounts finds each of them once', async () => {
  const group_list = Array.from({ length: 10 }, (_, index) => ({
    member_id: index,
    nickname: `分店${index}`,
  }))
  const { page } = openScreen(Accounts, '/otherpages/member/multiaccount/index', {
    'MultiAccount/lists': { group_list },
  })
  const names = () => [...page.querySelectorAll('h2')].map(({ textContent }) => textContent.trim())
  await expect.poll(names).toEqual(group_list.map(({ nickname }) => nickname))
  // Leaves time for a further request. Every request gets the same ten accounts, so another page
  // would show up as repeated names.
  await wait(20)
  expect(names()).toHaveLength(10)
})
