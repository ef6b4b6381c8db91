import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import FenxiaoPoster from './FenxiaoPoster.vue'

test('a distributor reads when there is no poster, gets one on the next try, and shares in the own name', async () => {
  const answers: Record<string, object> = {
    'fenxiao/detail': { fenxiao_id: 501, member_id: 7 },
    'fenxiao/poster': {},
  }
  const { page, shows, tap, comeBack, sentTo } = openScreen(
    FenxiaoPoster,
    '/otherpages/fenxiao/promote_code/promote_code',
    answers,
  )
  await shows('海报生成失败')
  answers['fenxiao/poster'] = { path: 'upload/poster.png' }
  await tap('重试')
  const picture = () => page.querySelector('img')?.getAttribute('src')
  await expect.poll(picture).toMatch(/upload\/poster\.png\?time=\d+$/)
  expect(topScreen.value.share?.().path).toBe('/pages/index/index/index?source_member=7')
  // The poster stays while the user saves it in a different app.
  const shown = picture()
  comeBack()
  await expect.poll(() => sentTo('fenxiao/detail')).toHaveLength(2)
  expect([picture(), sentTo('fenxiao/poster').length]).toEqual([shown, 2])
})
