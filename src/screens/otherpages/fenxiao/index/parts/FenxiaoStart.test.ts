/*
 * Covers what a distributor's centre shows and where it sends a member who has none. A distributor
 * reads names, sums and the size of the team. For others, the answers to fenxiao/detail and
 * apply/status decide between an invitation to join, a move to the application and a plain
 * message.
 */
import { expect, test } from 'vitest'
import { formatAddress, openScreens, relaunch, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import FenxiaoStart from './FenxiaoStart.vue'

const earned = { total_commission: '80.50', account_withdraw: '20.00', account_withdraw_apply: '10.00' }

test('a new distributor sees that there is nothing yet, and others what is theirs', async () => {
  const answers = {
    'fenxiao/detail': { fenxiao_id: 1, fenxiao_name: '安康推广', level_name: '铜牌', parent_name: '' },
    'fenxiao/teamnum': { code: 0, data: 0 },
  }
  const { shows, tap, comeBack } = openScreen(FenxiaoStart, '/otherpages/fenxiao/index/index', answers)
  // The answer has no sums yet. Those that are missing have to read 0.00, and a distributor
  // without a parent reads 无.
  await shows(
    '安康推广 铜牌 上级：无 0.00 累计佣金 (元) 0.00 累计提现 (元) 0.00 提现中（元） 可提现（元） 0.00',
  )
  await shows('我的团队 0人')
  // This changes the object that the fake server already answers with, so the new sums arrive with
  // the next request, which comeBack sets off.
  Object.assign(answers['fenxiao/detail'], earned, {
    parent_name: '济仁',
    account: '50.50',
    today_commission: 3,
  })
  answers['fenxiao/teamnum'].data = 12
  comeBack()
  await shows('上级：济仁 80.50 累计佣金 (元) 20.00 累计提现 (元) 10.00 提现中（元） 可提现（元） 50.50')
  // The shop sent the number 3, which has to be shown with two decimals.
  await shows('3.00 今日收入 (元)')
  await shows('我的团队 12人')
  await tap('0.00进行中(元)')
  await expect.poll(() => formatAddress(topScreen.value)).toBe('/otherpages/fenxiao/order/order?type=1')
})

test('a member who isn’t a distributor can become one', async () => {
  const { shows, tap } = openScreen(FenxiaoStart, '/otherpages/fenxiao/index/index', {
    'fenxiao/detail': { fenxiao_id: 0 },
  })
  await shows('您还不是分销商，请先提交申请')
  await tap('立即加入')
  await expect.poll(() => formatAddress(topScreen.value)).toBe('/otherpages/fenxiao/apply/apply')
})

test.each([
  ['has never applied', { code: -1, message: '没有申请记录' }],
  ['waits for the audit', { status: 1 }],
])('the application replaces the centre of a member who %s', async (_, application) => {
  // The stack of screens is shared, so it is set to the home screen alone first. Otherwise the
  // list of paths below would depend on what ran before.
  relaunch({ path: '/', query: {} })
  openScreen(FenxiaoStart, '/otherpages/fenxiao/index/index', {
    'fenxiao/detail': { code: -1, message: '您还不是分销商' },
    'apply/status': application,
  })
  // The back key would lead from the centre to the application again.
  await expect
    .poll(() => openScreens.value.map(({ path }) => path))
    .toEqual(['/', '/otherpages/fenxiao/apply/apply'])
})

// A refusal from the shop says that there is no application, but a lost answer says nothing. Here
// the member has to stay and read the message from fenxiao/detail.
test('a member isn’t led to the application while the app can’t tell whether there already is one', async () => {
  const { shows } = openScreen(FenxiaoStart, '/otherpages/fenxiao/index/index', {
    'fenxiao/detail': { code: -1, message: '分销商资料维护中' },
    'apply/status': () => Promise.reject(new Error('lost')),
  })
  await shows('分销商资料维护中')
  expect(topScreen.value.path).toBe('/otherpages/fenxiao/index/index')
})
