/*
 * Opens the screen for a refused application with different answers and checks where the member
 * ends up. Status -1 stays, 0 and 1 lead on, and an answer without data leads back to the
 * cancellation screen.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import CancelRefuse from './cancelrefuse.vue'

test.each([
  ['was refused', 'cancelrefuse/cancelrefuse', { status: -1, reason: '尚有欠款' }],
  ['is under review again', 'cancelstatus/cancelstatus', { status: 0 }],
  ['was accepted after all', 'cancelsuccess/cancelsuccess', { status: 1 }],
  ['no longer exists', 'cancellation/cancellation', { code: 0, data: null }],
])('a member whose application to close the account %s gets to %s', async (_, path, answer) => {
  const { shows } = openScreen(CancelRefuse, '/otherpages/member/cancelrefuse/cancelrefuse', {
    'membercancel/info': answer,
  })
  // The refused member is already on the expected path before the answer arrives, so the text
  // shows that it was really used.
  if (path.startsWith('cancelrefuse')) await shows('注销申请未通过 尚有欠款 返回 重新申请')
  await expect.poll(() => topScreen.value.path).toBe(`/otherpages/member/${path}`)
})
