/*
 * Walks through the sales of a team in one go: the rows of a plain customer and of a distributor,
 * a change of level, a choice of days and the step to a member. The requests to saleLists are
 * compared at the end, because their sequence shows when the screen asks again and with which
 * filters.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Team from './team.vue'

test('the sales of a team are those of the chosen level and days, and lead on to each member', async () => {
  // Only Date is faked, so that the real timers keep running and polling still works. The fixed
  // day is what the date pickers start from.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  const { addonIsExit } = appState
  onTestFinished(() => {
    vi.useRealTimers()
    appState.addonIsExit = addonIsExit
  })
  appState.setAddonIsexit({ fenxiao: 1 })
  const customer = {
    member_id: 7,
    nickname: '济仁诊所',
    reg_time: 1_767_225_600,
    PY: '89.00',
    KX: '100.00',
    ALL: '189.00',
  }
  const distributor = { member_id: 8, nickname: '周宁', fenxiao_name: '宁宁药房', is_fenxiao: 1, ALL: '0.00' }
  const answers: Record<string, object> = { saleLists: { list: [customer, distributor] } }
  const address = '/tosubcontract/salesstatistics/team/team'
  const { page, shows, tap, sentTo } = openScreen(Team, `${address}?member_id=5`, answers)
  await shows('济仁诊所 2026-01-01 普药：89.00 控销：100.00 总金额：189.00')
  await shows('宁宁药房')
  expect(page.querySelectorAll('.customer-row > .line-icon')).toHaveLength(2)
  answers.saleLists = { list: [distributor] }
  // The second tab is found by its position and tapped by its own text. It stands for level 1.
  await tap([...page.querySelectorAll('[role=tab]')][1]?.textContent ?? '')
  await tap('筛选')
  for (const name of ['开始时间', '结束时间']) {
    await tap(`${name} 点击选择`)
    // Only the start moves, by one year to 2025-03-05. The end is confirmed as it is offered,
    // 2026-03-05.
    if (name === '开始时间') await tap('2025')
    await tap('确定')
  }
  await tap('确定')
  const all = { member_id: '5', level: '0', start_date: '', end_date: '' }
  // The lengths must match too, so there is one request for the opening, one for the tab and one
  // for the confirmed filter, and none for the single dates.
  await expect
    .poll(() => sentTo('saleLists'))
    .toMatchObject([
      all,
      { ...all, level: '1' },
      { ...all, level: '1', start_date: '2025-03-05', end_date: '2026-03-05' },
    ])
  await tap('宁宁药房')
  // A member opens the same screen again, now with that member's id.
  expect(topScreen.value).toMatchObject({ path: address, query: { member_id: '8' } })
})
