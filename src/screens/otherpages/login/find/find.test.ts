import { expect, onTestFinished, test, vi } from 'vitest'
import { handleBack } from '@/platform/screens'
import { openScreen } from '../../../../../tests/support/openScreen'
import Find from './find.vue'

test('a user who has mistyped the number gets the next code at the right one', async () => {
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
    handleBack()
    await shows('输入动态码')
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
