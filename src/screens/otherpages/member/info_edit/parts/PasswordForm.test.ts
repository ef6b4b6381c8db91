/*
 * Checks the password form for members with and without a password: what it asks for, which
 * entries it refuses, how the first password is set with a code, and what it says when the answer
 * is lost. The tests share one set of answers that refuses any change, so a test that needs
 * another outcome brings its own.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import InfoEdit from '../info_edit.vue'

/**
 * The given answers come last and replace the shared ones of the same path.
 */
const open = (member: object, answers: Parameters<typeof openScreen>[2] = {}) =>
  openScreen(InfoEdit, '/otherpages/member/info_edit/info_edit?action=password', {
    'member/info': { member_id: 7, ...member },
    'register/config': { value: { pwd_len: 8 } },
    'member/modifypassword': { code: -1, message: '当前密码错误' },
    'captcha/captcha': { id: '1', img: 'data:image/png,1' },
    ...answers,
  })

// Members with a password prove themselves by it, the others by a code to their number. Without a
// number there is no form at all, only the request to bind one.
test.each([
  ['with a password', { password: '1', mobile: '13800000101' }, ['当前密码', '新密码', '确认密码'], '保存'],
  [
    'without a password',
    { password: '', mobile: '13800000101' },
    ['验证码', '动态码', '新密码', '确认密码'],
    '已绑定的手机号138****0101发送验证码',
  ],
  ['without a password and a number', { password: '', mobile: '' }, [], '请先绑定手机再执行该操作'],
])('a member %s is asked for what proves who it is', async (_, member, names, text) => {
  const { page, shows } = open(member)
  // The fields depend on the member, so the text is awaited before the labels are read.
  await shows(text)
  const labels = [...page.querySelectorAll('.form-row__label')].map(({ textContent }) => textContent.trim())
  expect(labels).toEqual(names)
})

// Each row breaks one rule. The minimum is 8 from pwd_len: short has 5 characters, while mall2026
// has exactly 8 and is refused only for being the old password.
test.each([
  ['', 'kangning88', 'kangning88', ['请输入当前密码']],
  ['mall2026', 'short', 'short', ['新密码长度不能小于8位']],
  ['mall2026', 'kangning88', 'kangning89', ['两次密码不一致']],
  ['mall2026', 'mall2026', 'mall2026', ['新密码不能与原密码相同']],
  ['wrong', 'kangning88', 'kangning88', ['当前密码错误']],
])('from "%s" to "%s" and "%s", the password isn’t changed', async (old, next, again, errors) => {
  const { page, enter, tap, sentTo } = open({ password: '1' })
  await enter('当前密码', old)
  await enter('新密码', next)
  await enter('确认密码', again)
  await tap('保存')
  // Errors of single fields and of the whole form are read together, so each case must show one
  // message and no other.
  const shown = () =>
    [...page.querySelectorAll('.form-row__error, .form-error')].map(({ textContent }) => textContent.trim())
  await expect.poll(shown).toEqual(errors)
  // Only the wrong password reaches the shop, as the form can't know that it is wrong; the other
  // rows must send nothing.
  const sent = old === 'wrong' ? [{ old_password: old, new_password: next }] : []
  expect(sentTo('member/modifypassword')).toMatchObject(sent)
})

test('after a refused code there is a new picture, and the next code sets the first password', async () => {
  let pictures = 0
  // Used up in order: the first request for a code is refused, the second brings the key.
  const codes = [
    { code: -1, message: '验证码错误' },
    { code: 0, data: { key: 'k' } },
  ]
  const { page, enter, tap, shows, sentTo } = open(
    { password: '', mobile: '13800000101' },
    {
      'captcha/captcha': () => ({ id: String(++pictures), img: `data:image/png,${pictures}` }),
      'member/pwdmobliecode': () => codes.shift() ?? {},
    },
  )
  const shown = () => page.querySelector('.captcha-row__picture img')?.getAttribute('src')
  for (const [picture, text] of [
    ['1', '验证码错误'],
    ['2', '已发送(120s)'],
  ] as const) {
    // Waiting for the right picture keeps the second entry from being typed while picture 1 is
    // still shown.
    await expect.poll(shown).toBe(`data:image/png,${picture}`)
    await enter('验证码', 'a1b2')
    await tap('获取动态码')
    await shows(text)
  }
  await enter('动态码', '1234')
  for (const name of ['新密码', '确认密码']) await enter(name, 'kangning88')
  await tap('保存')
  // The code and its key take the place of the old password.
  await expect
    .poll(() => sentTo('member/modifypassword'))
    .toMatchObject([{ new_password: 'kangning88', code: '1234', key: 'k' }])
})

test('after a lost answer, the member reads that either password may be the valid one', async () => {
  const { enter, tap, shows, sentTo } = open(
    { password: '1' },
    { 'member/modifypassword': () => Promise.reject(new TypeError()) },
  )
  await enter('当前密码', 'mall2026')
  for (const name of ['新密码', '确认密码']) await enter(name, 'kangning88')
  await tap('保存')
  await shows('密码可能已修改成功，请用新密码登录确认')
  // The form must not send the change again by itself: if the first one had worked, the old
  // password would no longer fit.
  expect(sentTo('member/modifypassword')).toHaveLength(1)
})

test('password managers offer the present password only for its own field, and store the new one', async () => {
  const { page, control } = open({ password: '1', username: 'kangning' })
  // Browsers go by these values: current-password gets the stored one filled in, new-password
  // doesn't and is offered for storing.
  for (const [name, kind] of [
    ['当前密码', 'current-password'],
    ['新密码', 'new-password'],
    ['确认密码', 'new-password'],
  ] as const) {
    expect((await control(name)).getAttribute('autocomplete')).toBe(kind)
  }
  // The username is in the form so that a password manager knows which account the new password
  // belongs to.
  expect(page.querySelector<HTMLInputElement>('[autocomplete=username]')?.value).toBe('kangning')
})
