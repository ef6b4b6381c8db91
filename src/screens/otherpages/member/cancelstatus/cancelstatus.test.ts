import { expect, test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import CancelStatus from './cancelstatus.vue'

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
