/*
 * Follows one member through binding a new number: an entry that is refused on the spot, a refusal
 * by the shop, then success. Pictures are numbered as they are handed out, so the requests show
 * which one each attempt has used.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import InfoEdit from '../info_edit.vue'

test('a member binds a new number with the newest code and captcha, and gets back to the payment password', async () => {
  let pictures = 0
  // Taken from the front, one for each request: a refusal, then a success.
  const replies = [{ code: -1, message: '动态码错误' }, { code: 0 }]
  const { page, enter, tap, shows, sentTo } = openScreen(
    InfoEdit,
    '/otherpages/member/info_edit/info_edit?action=mobile&back=%2FcopyPage%2Forder%2Fpayment%2Fpayment',
    {
      'member/info': { member_id: 7, mobile: '13800000101' },
      'captcha/captcha': () => ({ id: String(++pictures), img: `data:image/png,${pictures}` }),
      'member/bindmobliecode': { key: 'k' },
      'member/modifymobile': () => replies.shift() ?? {},
    },
  )
  const picture = () => page.querySelector('.captcha-row__picture img')?.getAttribute('src')
  await expect.poll(picture).toBe('data:image/png,1')
  // The present number may get a code, but it can't be saved.
  await enter('手机号', '13800000101')
  await enter('验证码', 'a1b2')
  await tap('获取动态码')
  await shows('后可重新获取')
  await enter('动态码', '1234')
  await tap('保存')
  await shows('与原手机号一致，无需修改')
  // The spaces are left out when the number is sent.
  await enter('手机号', '139 0000 1234')
  await tap('保存')
  await shows('动态码错误')
  // The refusal has used up picture 1, so both codes are entered again for picture 2.
  await expect.poll(picture).toBe('data:image/png,2')
  await enter('验证码', 'c3d4')
  await enter('动态码', '4321')
  await tap('保存')
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/member/pay_password/pay_password')
  const sent = { mobile: '13900001234', key: 'k' }
  // Only two requests: the unchanged number was never sent. The key stays k, as no new code was
  // asked for.
  expect(sentTo('member/modifymobile')).toMatchObject([
    { ...sent, code: '1234', captcha_id: '1', captcha_code: 'a1b2' },
    { ...sent, code: '4321', captcha_id: '2', captcha_code: 'c3d4' },
  ])
})
