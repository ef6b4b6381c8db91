/*
 * Follows an application to become a distributor through its states: the form, the wait for the
 * audit and the refusal. The answers are kept in an object that the tests change between steps, so
 * the next request for apply/status reads the new state. Texts are compared as a whole where a
 * leftover from an earlier state would be wrong.
 */
import { expect, test, vi } from 'vitest'
import { wait } from '@/platform/wait'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Apply from './apply.vue'

test('a member who is refused a second time reads that, too', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers = {
    'apply/status': { status: -1 },
    'apply/applyfenxiao': { code: 0, data: 1 },
    'fenxiao/sourceinfo': { fenxiao_name: '' },
    'config/agreement': { agreement: { is_agreement: '0' } },
    'config/basics': { is_examine: 1 },
  }
  const refused = '您提交的分销商申请，已被拒绝，请再接再厉'
  const { shows, tap, enter, text, comeBack } = openScreen(Apply, '/otherpages/fenxiao/apply/apply', answers)
  await shows(refused)
  await tap('重新申请')
  await enter('分销商名称', '百合药店')
  await enter('手机号', '13800000103')
  await shows('邀请人无')
  // This has to be set before the application is sent, because the screen asks for the status
  // again afterwards.
  answers['apply/status'] = { status: 1 }
  await tap('申请成为分销商')
  await shows('您已提交分销商申请，等待平台审核')
  answers['apply/status'] = { status: -1 }
  // Coming back makes the screen read the status once more, which now is a refusal again. That
  // 重新申请 was tapped after the first refusal must not keep the second one hidden.
  comeBack()
  // The exact text also proves that neither the form nor the note about the audit is left.
  await expect.poll(text).toBe(`${refused}重新申请`)
})

test.each([
  ['the shop’s picture', 'upload/banner.png'],
  ['what to do if the shop has no picture', ''],
])('the form for an application begins with %s', async (_, img) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, text, control } = openScreen(Apply, '/otherpages/fenxiao/apply/apply', {
    'apply/status': { status: 0 },
    'config/agreement': { agreement: { img, is_agreement: '1' } },
  })
  await control('【分销商申请协议】')
  expect(page.querySelector('header')?.style.backgroundImage).toContain(img)
  // The prompt and the picture exclude each other, so the prompt is expected just when img is
  // empty.
  expect(text().includes('请填写申请信息')).toBe(!img)
})

test('a member who has applied still reads so while the shop can’t say what has become of the application', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers: Record<string, object> = {
    'apply/status': { status: 0 },
    'apply/applyfenxiao': { code: 0, data: 1 },
    'config/agreement': { agreement: { is_agreement: '0' } },
    'config/basics': { is_examine: 1 },
  }
  const { text, shows, enter, tap, sentTo } = openScreen(Apply, '/otherpages/fenxiao/apply/apply', answers)
  await enter('分销商名称', '百合药店')
  await enter('手机号', '13800000103')
  // The application itself still succeeds. Only the status that is read after it is refused, so
  // the screen has to rely on what it knows from sending.
  answers['apply/status'] = { code: -1, message: '系统升级中' }
  await tap('申请成为分销商')
  const applied = '您已提交分销商申请，等待平台审核'
  await shows(applied)
  // A second request shows that the screen did ask again. Without this, the text could be checked
  // before the refusal had a chance to replace it.
  await expect.poll(() => sentTo('apply/status').length).toBeGreaterThan(1)
  // The app needs a moment to read the refusal.
  await wait(50)
  expect(text()).toBe(applied)
})
