/*
 * Opens the member screen and changes the user while it stays open, to check that nothing of the
 * former one remains. The stubbed answers decide who the member is, and beginLogin makes the
 * screen ask for them again.
 */
import { h } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { beginLogin, endLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import MemberIndex from './index.vue'

test('the next user doesn’t see the gift of the former one', async () => {
  onTestFinished(endLogin)
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers: Record<string, object> = {
    'member/info': { member_id: 7, nickname: '康宁大药房', staff_type: 0 },
    'birthdaygift/api/Config/Config': { flag: 1, id: 5, point: '100' },
    'birthdaygift/api/Config/receive': { code: 0 },
  }
  const { shows, text } = openScreen(MemberIndex, '/pages/member/index/index', answers)
  await shows('生日贺礼')
  answers['member/info'] = { member_id: 8, nickname: '百合药店', staff_type: 0 }
  answers['birthdaygift/api/Config/Config'] = { flag: 0 }
  // The answers were replaced first; a login before that could load the former customer once more.
  beginLogin('next')
  await shows('百合药店')
  await expect.poll(text).not.toContain('生日贺礼')
})

test('a visitor who logs in as a salesman sees no money there, which only customers have', async () => {
  onTestFinished(endLogin)
  const asVisitor = {
    // The login ends in setup, before MemberIndex is created, so the screen starts out as a
    // visitor's.
    setup() {
      endLogin()
      return () => h(MemberIndex)
    },
  }
  const { page, shows } = openScreen(asVisitor, '/pages/member/index/index', {
    'member/info': { member_id: 15, nickname: '林晓', staff_type: 1 },
  })
  await shows('立即登录/注册')
  expect(page.querySelector('.asset-strip')).not.toBeNull()
  beginLogin('next')
  await shows('林晓')
  // The strip was there for the visitor, so its absence is due to the loaded staff_type of 1.
  await expect.poll(() => page.querySelector('.asset-strip')).toBeNull()
})
