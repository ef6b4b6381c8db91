import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import CancelRefuse from './cancelrefuse.vue'

test.each([
  ['was refused', { status: -1, reason: '尚有欠款' }, 'cancelrefuse/cancelrefuse'],
  ['is under review again', { status: 0 }, 'cancelstatus/cancelstatus'],
  ['was accepted after all', { status: 1 }, 'cancelsuccess/cancelsuccess'],
  ['no longer exists', { code: 0, data: null }, 'cancellation/cancellation'],
])('a member whose application to close the account %s gets to the right screen', async (_, answer, path) => {
  const { shows } = openScreen(CancelRefuse, '/otherpages/member/cancelrefuse/cancelrefuse', {
    'membercancel/info': answer,
  })
  if (path.startsWith('cancelrefuse')) await shows('注销申请未通过 尚有欠款 返回 重新申请')
  await expect.poll(() => topScreen.value.path).toBe(`/otherpages/member/${path}`)
})
