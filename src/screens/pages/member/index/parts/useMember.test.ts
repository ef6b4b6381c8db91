/*
 * Checks what the customer centre shows and whether the member stays logged in, depending on the
 * shop's answer and on what the phone has stored. A tiny component renders the name or the
 * failure, and each case waits until text, notice and session all fit.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { isLoggedIn } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { useMember } from './useMember'

const known = { member_id: 7, nickname: '康宁大药房' }

/** Shows the member's name, which the phone may know already, before the shop answers. */
function open(answer: object, isKnown: boolean) {
  // Storage must be prepared before the screen opens, and cleared otherwise, or a member from an
  // earlier case would still be known.
  if (isKnown) localStorage.setItem('userInfo', JSON.stringify(known))
  else localStorage.removeItem('userInfo')
  // The notice is shared between cases, so an old title could pass for a new one.
  notice.title = ''
  const Centre = {
    setup() {
      const { member } = useMember()
      return () => h('p', member.data?.nickname ?? member.failure ?? '')
    },
  }
  return openScreen(Centre, '/pages/member/index/index', { 'member/info': answer })
}

// A refusal keeps the stored name and the session, whereas a successful answer without a member
// removes both.
test.each([
  ['knows the member', { ...known, nickname: '康宁药房' }, false, '康宁药房', '', true],
  ['has a new name', { ...known, nickname: '康宁药房' }, true, '康宁药房', '', true],
  ['refuses for now', { code: -1, message: '账号已停用' }, true, '康宁大药房', '账号已停用', true],
  ['has no such member', { code: 0, data: null }, true, '', '操作失败，请稍后重试', false],
])('a shop that %s', async (_, answer, isKnown, name, said, stays) => {
  const { text } = open(answer, isKnown)
  await expect.poll(() => [text(), notice.title, isLoggedIn()]).toEqual([name, said, stays])
})
