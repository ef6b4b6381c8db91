/*
 * Checks that an application to close the account is sent only after the member has agreed, and
 * that the screens leading to it are then gone from the history.
 */
import { expect, test } from 'vitest'
import { formatAddress, openScreens, parseAddress, push, relaunch } from '@/platform/screens'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Assets from './assets.vue'

const path = '/otherpages/member'

test.each([
  ['is under review', 1],
  ['was closed at once', 0],
])('nobody can go back and apply again to close an account that %s', async (_, is_audit) => {
  // Home and the cancellation screen are opened before the tested one. In the end only home may
  // remain below the status screen, or going back would reach the application again.
  relaunch({ path: '/', query: {} })
  push(parseAddress(`${path}/cancellation/cancellation`))
  const { tap, sentTo } = openScreen(Assets, `${path}/assets/assets`, {
    'membercancel/accountInfo': { member_info: { nickname: '康宁大药房', balance: '8.50' } },
    'membercancel/apply': { is_audit },
  })
  await tap('申请注销')
  const question = await nextQuestion()
  expect(sentTo('membercancel/apply')).toEqual([])
  question.answer(true)
  await expect
    .poll(() => openScreens.value.map(formatAddress))
    .toEqual(['/', `${path}/cancelstatus/cancelstatus?condition=${is_audit}`])
})
