/*
 * Checks which rows of the profile can be tapped for two different members, and what is left after
 * logging out. Rows that lead somewhere are buttons and fixed ones are not, so the element alone
 * tells them apart. The logout is tried twice on one screen, first declined and then confirmed.
 */
import { expect, test, vi } from 'vitest'
import { openScreens } from '@/platform/screens'
import { appState } from '@/services/appState'
import { isLoggedIn } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Info from './info.vue'

const all = { username: 'kangning', nickname: '康宁大药房' }
/**
 * These rows can be tapped by both members; each case below adds its own.
 */
const more = ['头像', '登录密码', '用户协议', '隐私政策', '关于我们']

// The username is open while is_edit_username is 1, a missing name or number can be filled in, and
// 账号注销 needs is_enable 1.
test.each([
  [
    'who has just registered',
    { is_edit_username: 1 },
    1,
    ['账号kangning', '真实姓名请输入真实姓名', '手机号绑定手机号', '账号注销'],
    ['昵称康宁大药房'],
  ],
  [
    'whose shop closes no accounts',
    { is_edit_username: 0, realname: '周康宁', mobile: '13800000101' },
    0,
    ['真实姓名周康宁'],
    ['账号kangning', '昵称康宁大药房', '手机号13800000101'],
  ],
])('a member %s can change what isn’t fixed', async (_, fields, is_enable, open, fixed) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page } = openScreen(Info, '/otherpages/member/info/info', {
    'member/info': { member_id: 7, ...all, ...fields },
    'membercancel/config': { is_enable },
  })
  // Spaces are removed and the rows sorted, so neither the layout nor the order matters. The
  // expected lists are sorted the same way.
  const rows = (selector: string) =>
    [...page.querySelectorAll(selector)].map(({ textContent }) => textContent.replace(/\s/g, '')).sort()
  await expect.poll(() => rows('button.profile-row')).toEqual([...more, ...open].sort())
  expect(rows('.profile-row:not(button)')).toEqual([...fixed].sort())
  // An arrow would promise that a tap leads on.
  expect(page.querySelectorAll('.profile-row:not(button) .line-icon')).toHaveLength(0)
})

test('after logging out, no screen of the account is left below the home screen', async () => {
  const { tap } = openScreen(Info, '/otherpages/member/info/info', {
    'member/info': { member_id: 7, ...all },
  })
  // The declined question must leave the member logged in, or the second round would have nothing
  // to log out from.
  for (const isSure of [false, true]) {
    await tap('退出登录')
    const question = await nextQuestion()
    question.answer(isSure)
    await expect.poll(isLoggedIn).toBe(!isSure)
  }
  // The whole stack is compared, so a profile screen left below would fail the test.
  await expect.poll(() => openScreens.value.map(({ path }) => path)).toEqual(['/pages/index/index/index'])
})
