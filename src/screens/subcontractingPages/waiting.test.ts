/*
 * Checks that a button which sends something is disabled once its request is on the way. Each row
 * opens a screen with the answers it needs, taps through the steps that complete its form, and
 * then taps the button. The request is counted by its path, for which no row holds an answer.
 */
import type { Component } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { beginLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import Pool from '../highseasPage/highseasMain/highseasMain.vue'
import Visit from '../highseasPage/writeInfo/writeInfo.vue'
import Statements from './cashOut/cashMoney.vue'
import Reward from './cashOut/reward.vue'
import Upload from './qualificationUpload/qualificationUpload.vue'
import Stockout from './stockout/stockout.vue'

/**
 * Serves both payout screens. The row for statements taps the one listed here, which the screen
 * shows as 2026-01 ￥100.00.
 */
const payout = {
  'Withdrawal/info': { withdrawal_money: '100.00', config: { min: 10, max: 20_000, rate: 1 } },
  'memberbankaccount/defaultinfo': { withdraw_type: 'bank' },
  'SalesmanWithdrawal/statistics': [{ id: 1, money: '100.00', statistics_time: '2026-01' }],
  withdrawalList: { data: [] },
}
const salesman = { salesman_id: 15, level: 3 }

test.each<[string, Component, string, object, string[], string, string]>([
  ['statements', Statements, 'cashOut/cashMoney', payout, ['2026-01 ￥100.00'], '提现', 'Withdrawal/apply'],
  ['rewards', Reward, 'cashOut/reward', payout, ['全部提现'], '提现', 'Withdrawal/apply'],
  [
    'visit',
    Visit,
    '../highseasPage/writeInfo/writeInfo?member_id=1',
    {},
    ['电话拜访', '拜访时间', '下一步', '确定'],
    '保存',
    'addVisitInfo',
  ],
  [
    'reservation',
    Pool,
    '../highseasPage/highseasMain/highseasMain?type=salseman&level=3',
    {
      'Salesman/info': salesman,
      getPublicMemberList: { list: [{ member_id: 1, appointment_status: '未预约' }] },
    },
    [],
    '预约',
    '/appointmentMember',
  ],
  [
    'shortage',
    Stockout,
    'stockout/stockout',
    {
      'Salesman/info': salesman,
      myTeamList: { data: [] },
    },
    [],
    '提交',
    'stockoutLog',
  ],
  [
    'certificates',
    Upload,
    'qualificationUpload/qualificationUpload',
    {
      getQualificationConfig: [{ id: 1, identify: 'a' }],
      getMemberQualification: [{ identify: 'a', image: 'a.jpg' }],
    },
    [],
    '提交',
    'qualificationUpload',
  ],
])(
  'the %s can’t be sent again before the shop has answered',
  async (_, view, address, answers, steps, button, path) => {
    onTestFinished(() => localStorage.clear())
    // Not the login of another test, whose question for the member may still be open.
    beginLogin('token')
    const screen = openScreen(withPopups(view), `/subcontractingPages/${address}`, {
      'member/info': { member_id: 7, nickname: '林晓' },
      ...answers,
    })
    // Of these screens only the shortage form has the four fields. The other rows prepare theirs
    // with `steps`.
    for (const field of ['商品名称', '商品规格', '厂家', '缺货数量'])
      if (view === Stockout) await screen.enter(field, '1')
    for (const step of steps) await screen.tap(step)
    // Looks for the button anew each time, so the result holds even if the screen has drawn
    // another one.
    const isDisabled = async () => (await screen.control(button)).matches(':disabled')
    // The button has to be usable first. Otherwise one that was disabled all along would pass the
    // last check.
    await expect.poll(isDisabled).toBe(false)
    await screen.tap(button)
    // Waiting for the request makes sure that the state read next is the one while it is under
    // way, not the one before the tap took effect.
    await expect.poll(() => screen.sentTo(path).length).toBe(1)
    expect(await isDisabled()).toBe(true)
  },
)
