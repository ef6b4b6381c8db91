import { expect, test } from 'vitest'
import { openScreen } from '../../../../../../tests/support/openScreen'
import CommissionPayouts from './CommissionPayouts.vue'

test('among all payouts, the colours tell apart what has become of each', async () => {
  const { page } = openScreen(CommissionPayouts, '/otherpages/fenxiao/withdraw_list/withdraw_list', {
    'withdraw/page': { list: [{ status: 1 }, { status: 2 }, { status: -1 }] },
  })
  const states = () =>
    [...page.querySelectorAll('.status-tag')].map(({ textContent, className }) => [
      textContent.trim(),
      /--(\w+)/.exec(className)?.[1],
    ])
  await expect.poll(states).toEqual([
    ['待审核', 'orange'],
    ['已审核', 'green'],
    ['已拒绝', 'red'],
  ])
})
