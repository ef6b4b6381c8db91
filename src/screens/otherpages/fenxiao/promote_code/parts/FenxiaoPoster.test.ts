/*
 * Takes a poster through failure, a retry and a return to the screen, and checks the link that the
 * distributor shares. An answer without a path counts as a failure.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import FenxiaoPoster from './FenxiaoPoster.vue'

test('a distributor can try again after a poster has failed, keeps the new one, and is named in shared links', async () => {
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
  // The link names member 7, not distributor 501.
  expect(topScreen.value.share?.().path).toBe('/pages/index/index/index?source_member=7')
  // The poster stays while the user saves it in a different app.
  const shown = picture()
  comeBack()
  // A second request for the details shows that coming back did reload the screen.
  await expect.poll(() => sentTo('fenxiao/detail')).toHaveLength(2)
  // The app would ask for another poster once this is answered.
  await wait(20)
  // The two poster requests are the failed one and the retry. A third would replace the picture.
  expect([picture(), sentTo('fenxiao/poster').length]).toEqual([shown, 2])
})
