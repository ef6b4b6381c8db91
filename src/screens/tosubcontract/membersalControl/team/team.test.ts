/*
 * Covers the screen where a manager looks through a team and adds customers to a group. The team
 * and the search results come from different endpoints but share one list, so the tests check that
 * each search replaces what was there and that an empty field brings the team back. They also
 * check which date a member is shown with.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Team from './team.vue'

test('a manager who searches twice finds the second customer, and then the team again', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const member = (member_id: number, nickname: string) => ({ member_id, nickname })
  const answers: Record<string, object> = {
    'fenxiao/team': { list: [member(1, '康宁大药房')] },
    searchSaleMember: [member(2, '济仁诊所')],
  }
  const { page, enter, shows } = openScreen(Team, '/tosubcontract/membersalControl/team/team?id=3', answers)
  // The rows are recognised by the label of their add button, which contains the nickname.
  const names = () =>
    [...page.querySelectorAll<HTMLElement>('[aria-label^="添加"]')].map(({ ariaLabel }) => ariaLabel)
  const field = '请输入需要查询的成员'
  await expect.poll(names).toEqual(['添加 康宁大药房'])
  await enter(field, '济仁')
  await expect.poll(names).toEqual(['添加 济仁诊所'])
  // The second search gets another reply, so a list that kept or appended the first result would
  // fail the exact comparison below.
  answers.searchSaleMember = [member(5, '百禾药店')]
  await enter(field, '百禾')
  await expect.poll(names).toEqual(['添加 百禾药店'])
  await enter(field, '')
  await expect.poll(names).toEqual(['添加 康宁大药房'])
  expect(names()).toHaveLength(1)
  // The shop refuses a search that finds nobody.
  answers.searchSaleMember = { code: -1, message: '没有数据' }
  // A refusal with code -1 has to read as an empty result here.
  await enter(field, '无此客户')
  await shows('暂无推荐客户')
})

test.each([
  ['a distributor', 1, '2026-03-05'],
  ['a customer', 0, '2026-02-01'],
])('a manager reads since when somebody in the team has been %s', async (_, is_fenxiao, day) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // Noon in local time, in seconds. A distributor counts from audit_time, 2026-03-05, and a
  // customer from reg_time, 2026-02-01.
  const [reg_time, audit_time] = ['2026-02-01', '2026-03-05'].map(
    (date) => Date.parse(`${date}T12:00`) / 1000,
  )
  const member = { member_id: 1, nickname: '康宁大药房', is_fenxiao, reg_time, audit_time }
  const { text } = openScreen(Team, '/tosubcontract/membersalControl/team/team?id=3', {
    'fenxiao/team': { list: [member] },
  })
  // The pattern collects every date on the screen, so the comparison also fails if the other date
  // is shown.
  await expect.poll(() => text().match(/\d{4}-\d\d-\d\d/g)).toEqual([day])
})
