/*
 * Walks through resetting a password: number and captcha, then the code sent by SMS with the new
 * password. The answers are lists or functions where a step is tried twice, so each try can end
 * differently. The tests check that a refusal leaves a usable form, and that a lost answer is not
 * reported as a failure.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { handleBack, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Find from './find.vue'

test('a user who has mistyped the number gets the next code at the right one', async () => {
  // Fakes `Date` alone: real timers keep the polls running, while the wait for the next code can
  // be skipped.
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { page, tap, enter, control, shows, sentTo } = openScreen(Find, '/otherpages/login/find/find', {
    'captcha/captcha': { id: '1', img: 'data:image/png,1' },
    'member/checkmobile': { code: 1, message: '' },
    'findpassword/mobilecode': { key: 'k' },
  })
  // Each new picture empties its field.
  await expect.poll(() => page.querySelector('.captcha-row__picture img')).not.toBeNull()
  for (const mobile of ['13800000102', '13800000101']) {
    await enter('手机号', mobile)
    await enter('验证码', 'a1b2')
    await tap('下一步')
    await shows(`动态码已发送至 ${mobile}`)
    // Goes from the code back to the number, where the user can correct it.
    handleBack()
    await shows('输入动态码')
    // One second more than the 120 that have to pass before another code can be had.
    vi.setSystemTime(Date.now() + 121_000)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await tap('输入动态码')
  await enter('动态码', '1234')
  // The customer can go on typing.
  const password = await control('新密码')
  await expect.poll(() => document.activeElement).toBe(password)
  expect(sentTo('mobilecode').map(({ mobile }) => mobile)).toEqual(['13800000102', '13800000101'])
})

test('after each refusal, a user who has forgotten the password can try again', async () => {
  let pictures = 0
  // Taken from the front, one for each request: first a refusal, then success.
  const codes = [
    { code: -1, message: '验证码错误' },
    { code: 0, data: { key: 'k' } },
  ]
  const passwords = [
    { code: -1, message: '动态码错误' },
    { code: 0, message: '修改成功' },
  ]
  const { page, tap, enter, shows, control, sentTo } = openScreen(Find, '/otherpages/login/find/find', {
    'captcha/captcha': () => ({ id: String(++pictures), img: `data:image/png,${pictures}` }),
    'member/checkmobile': { code: 1, message: '' },
    'findpassword/mobilecode': () => codes.shift() ?? {},
    'findpassword/mobile': () => passwords.shift() ?? {},
  })
  const picture = () => page.querySelector('.captcha-row__picture img')?.getAttribute('src')
  for (const [shown, text] of [
    ['1', '验证码错误'],
    ['2', '重新获取(120s)'],
  ] as const) {
    // Waits for the new picture before typing, since its arrival would wipe the captcha field.
    await expect.poll(picture).toBe(`data:image/png,${shown}`)
    await enter('手机号', '13800000101')
    await enter('验证码', 'a1b2')
    await tap('下一步')
    await shows(text)
  }
  for (const code of ['1234', '4321']) {
    const boxes = await control('动态码')
    // Holds on both rounds: the refused code 1234 must be gone before 4321 is entered.
    expect(boxes instanceof HTMLInputElement && boxes.value).toBe('')
    await enter('动态码', code)
    for (const name of ['新密码', '确认密码']) await enter(name, 'kangning88')
    // Empties the last notice, so that an older one can't satisfy the check below.
    notice.title = ''
    await tap('确定')
    if (code === '1234') await shows('动态码错误')
  }
  await expect.poll(() => notice.title).toBe('修改成功')
  // The code is used up, so a second tap would only cause an error.
  expect((await control('确定')).matches(':disabled')).toBe(true)
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/login/login/login')
  const sent = { mobile: '13800000101', key: 'k', password: 'kangning88' }
  // Both tries carry the same key, so a mistyped code doesn't cost the user another SMS.
  expect(sentTo('findpassword/mobile')).toMatchObject([
    { ...sent, code: '1234' },
    { ...sent, code: '4321' },
  ])
})

test('a user whose new password may have been saved is told to try it, and gets back to the login', async () => {
  // The first try fails without an answer, so nobody knows whether the password was saved. The
  // second is refused outright.
  const answers = [() => Promise.reject(new TypeError()), () => ({ code: -1, message: '动态码错误' })]
  const { page, tap, enter, control, shows, text, sentTo } = openScreen(Find, '/otherpages/login/find/find', {
    'captcha/captcha': { id: '1', img: 'data:image/png,1' },
    'member/checkmobile': { code: 1, message: '' },
    'findpassword/mobilecode': { key: 'k' },
    'findpassword/mobile': () => answers.shift()?.() ?? {},
  })
  await expect.poll(() => page.querySelector('.captcha-row__picture img')).not.toBeNull()
  await enter('手机号', '13800000101')
  await enter('验证码', 'a1b2')
  await tap('下一步')
  await enter('动态码', '1234')
  for (const name of ['新密码', '确认密码']) await enter(name, 'kangning88')
  // The shop may refuse the second try just because the first one has arrived.
  for (let time = 1; time <= 2; time++) {
    await tap('确定')
    await expect.poll(() => sentTo('findpassword/mobile').length).toBe(time)
    // A tap while the button is still busy might be lost, so the round ends only once it is free
    // again.
    await expect.poll(async () => (await control('确定')).ariaBusy).not.toBe('true')
    await shows('密码可能已修改成功，请用新密码登录确认')
  }
  // The refusal would mislead a user whose first try did go through.
  expect(text()).not.toContain('动态码错误')
  // Leads to the login, where the new password can be tried, and not back to the number.
  handleBack()
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/login/login/login')
})
