/*
 * Walks through setting a payment password: the code from the text message, the password, and the
 * same password again. The shop is asked to change it only once both entries agree. A member
 * without a phone number is asked a question first and sent on to another screen.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import PayPassword from './pay_password.vue'

test('each step begins empty, and nobody can read the password, even after two different entries', async () => {
  const { page, enter, tap, shows, control, sentTo } = openScreen(
    PayPassword,
    '/otherpages/member/pay_password/pay_password',
    {
      'member/info': { member_id: 7, mobile: '13800000101' },
      '/verifypaypwdcode': {},
      '/paypwdcode': { key: 'k1' },
      '/modifypaypassword': { code: -1, message: '支付密码过于简单' },
    },
  )
  await shows('验证码已发送至138****0101请在下方输入4位数字验证码')
  const boxes = () => page.querySelector('.code-boxes')?.textContent.trim()
  // The entries 135790 and 135791 differ, so the member starts again at the first password step
  // and not at the code. The code is shown as typed, the password only as dots.
  for (const [label, digits, shown] of [
    ['输入短信验证码', '1234', '1234'],
    ['请设置支付密码', '135790', '●●●●●●'],
    ['请再次输入', '135791', '●●●●●●'],
    ['请设置支付密码', '246801', '●●●●●●'],
    ['请再次输入', '246801', '●●●●●●'],
  ] as const) {
    expect(await control(label)).toHaveProperty('value', '')
    expect(await control('确认')).toHaveProperty('disabled', true)
    // One digit too few must not be enough to confirm.
    await enter(label, digits.slice(1))
    expect(await control('确认')).toHaveProperty('disabled', true)
    await enter(label, digits)
    expect(boxes()).toBe(shown)
    await tap('确认')
  }
  await expect
    .poll(() => sentTo('/modifypaypassword'))
    .toMatchObject([{ code: '1234', key: 'k1', password: '246801' }])
})

const path = '/otherpages/member'

test.each([
  [
    'adds one first',
    true,
    `${path}/info_edit/info_edit?action=mobile&back=${encodeURIComponent(`${path}/point/point`)}`,
  ],
  ['gets back without adding one', false, `${path}/point/point`],
])('a member without a phone number %s', async (_, isWilling, address) => {
  const { sentTo } = openScreen(PayPassword, `${path}/pay_password/pay_password?back=${path}/point/point`, {
    'member/info': { member_id: 7, mobile: '' },
  })
  const question = await nextQuestion()
  question.answer(isWilling)
  await expect.poll(() => formatAddress(topScreen.value)).toBe(address)
  // Without a number, no code may be requested, whatever the answer was.
  expect(sentTo('/paypwdcode')).toEqual([])
})
