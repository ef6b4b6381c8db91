/*
 * Checks the progress of closing an account: which steps look pale, where the member is led when
 * the state changes, and how an application is withdrawn. The screen combines the `condition` of
 * its address with the status that the shop reports.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { isLoggedIn } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import CancelStatus from './cancelstatus.vue'

// Step 3 is pale only while the status is 0. Once it is 1, no step is pale, with or without a
// review.
test.each([
  ['while the shop reviews it', '?condition=1', 0, ['3']],
  ['after the shop has agreed', '?condition=1', 1, []],
  ['without a review', '', 1, []],
])('of closing an account, only what isn’t done yet looks pale: %s', async (_, query, status, pale) => {
  const address = `/otherpages/member/cancelstatus/cancelstatus${query}`
  const { page, text } = openScreen(CancelStatus, address, { 'membercancel/info': { status } })
  await expect.poll(() => text().includes('您已成功注销账号')).toBe(status === 1)
  const numbers = page.querySelectorAll('.cancel-status__ahead .cancel-status__number')
  expect([...numbers].map(({ textContent }) => textContent)).toEqual(pale)
})

const refused = { status: -1, reason: '尚有欠款' }

// In the first case, -1 is the status of the application, and the login stays. In the second, -1
// is the code of both replies, so the account is gone: the login ends and the member gets home.
test.each([
  ['is refused', refused, {}, '/otherpages/member/cancelrefuse/cancelrefuse', true],
  [
    'has closed the account meanwhile',
    { code: -1, message: '用户不存在' },
    { code: -1, message: '用户不存在' },
    '/pages/index/index/index',
    false,
  ],
])('a member whose application %s is led on', async (_, info, member, path, stays) => {
  openScreen(CancelStatus, '/otherpages/member/cancelstatus/cancelstatus?condition=1', {
    'membercancel/info': info,
    'member/info': member,
  })
  await expect.poll(() => topScreen.value.path).toBe(path)
  expect(isLoggedIn()).toBe(stays)
})

test('an application is withdrawn once the member is sure and the shop agrees', async () => {
  // The answers are used up in order, one for each request: first the refusal, then the agreement.
  // The declined question takes none, as it sends nothing.
  const answers = [{ code: -1, message: '正在审核' }, { code: 0 }]
  const { tap, sentTo } = openScreen(
    CancelStatus,
    '/otherpages/member/cancelstatus/cancelstatus?condition=1',
    { 'membercancel/info': { status: 0 }, 'membercancel/cancelApply': () => answers.shift() ?? {} },
  )
  // The count is the total of requests so far, so the first round has to leave it at 0.
  for (const [isSure, count] of [
    [false, 0],
    [true, 1],
    [true, 2],
  ] as const) {
    await tap('撤销申请')
    const question = await nextQuestion()
    question.answer(isSure)
    await expect.poll(() => sentTo('membercancel/cancelApply').length).toBe(count)
    // The refusal has to be shown before the next round taps the button again.
    if (count === 1) await expect.poll(() => notice.title).toBe('正在审核')
  }
  await expect.poll(() => topScreen.value.path).toBe('/pages/member/index/index')
})
