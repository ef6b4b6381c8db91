import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openPopups } from '@tests/openPopups'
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
  answers['apply/status'] = { status: 1 }
  await tap('申请成为分销商')
  await shows('您已提交分销商申请，等待平台审核')
  answers['apply/status'] = { status: -1 }
  comeBack()
  await expect.poll(text).toBe(`${refused}重新申请`)
})

test.each([
  ['upload/banner.png', 'upload/banner.png', false],
  ['', '', true],
])('above the application is the picture %j of the shop, or what to do', async (img, picture, hasText) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, text, control } = openScreen(Apply, '/otherpages/fenxiao/apply/apply', {
    'apply/status': { status: 0 },
    'config/agreement': { agreement: { img, is_agreement: '1' } },
  })
  await control('【分销商申请协议】')
  expect(page.querySelector('header')?.style.backgroundImage).toContain(picture)
  expect(text().includes('请填写申请信息')).toBe(hasText)
})

test('a member who looks at the agreement or adds a photo hasn’t applied yet', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, tap } = openScreen(Apply, '/otherpages/fenxiao/apply/apply', {
    'apply/status': { status: 0 },
    'config/agreement': { agreement: { is_agreement: '1' }, document: { title: '协议', content: '' } },
  })
  const applied: string[] = []
  let tapped = ''
  page.addEventListener('submit', () => applied.push(tapped))
  for (tapped of ['【分销商申请协议】', '点击上传', '申请成为分销商']) await tap(tapped)
  expect(applied).toEqual(['申请成为分销商'])
  for (const popup of openPopups()) popup.close()
})

test('an application that was sent stays in view while the shop can’t say what has become of it', async () => {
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
  answers['apply/status'] = { code: -1, message: '系统升级中' }
  await tap('申请成为分销商')
  const waits = '您已提交分销商申请，等待平台审核'
  await shows(waits)
  await expect.poll(() => sentTo('apply/status')).toHaveLength(2)
  // Until the answer has been read.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(text()).toBe(waits)
})
