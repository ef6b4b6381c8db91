/*
 * Shows a team of customers and distributors, then switches between its three levels. Names, dates
 * and links depend on whether a member is a distributor, and each tab has its own request and its
 * own words for an empty list.
 */
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Team from './team.vue'

const seconds = (day: number) => new Date(2026, 2, day).getTime() / 1000

test('each level of a team has its own members, named by what they are', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const customer = { member_id: 1, nickname: '仁和堂药店', reg_time: seconds(5) }
  const distributor = { is_fenxiao: 1, fenxiao_name: '安康推广', level_name: '铜牌', audit_time: seconds(6) }
  // The second member has the customer's nickname and reg_time as well. The screen has to prefer
  // fenxiao_name and audit_time, which gives 安康推广 and March 6.
  const list = [
    customer,
    { ...customer, member_id: 2, ...distributor },
    { member_id: 3, is_fenxiao: 1, fenxiao_name: '惠民推广', level_name: '' },
  ]
  const answers = { 'fenxiao/team': { list } }
  const { page, shows, tap, sentTo } = openScreen(Team, '/otherpages/fenxiao/team/team', answers)
  await shows('仁和堂药店2026-03-05安康推广铜牌2026-03-06')
  // Of three members, just one has a tag for the level.
  expect(page.querySelectorAll('.status-tag')).toHaveLength(1)
  await tap('惠民推广')
  await expect
    .poll(() => formatAddress(topScreen.value))
    .toBe('/otherpages/fenxiao/municipal/municipal?member_id=3')
  answers['fenxiao/team'] = { list: [] }
  for (const [name, text] of [
    ['下下级分销商', '暂无二级分销商'],
    ['下级分销商', '暂无一级分销商'],
    ['推荐客户', '暂无推荐客户'],
  ] as const) {
    await tap(name)
    await shows(text)
  }
  // The first 0 comes from opening the screen. The rest follow the taps, so going back to 推荐客户
  // loads its list again.
  expect(sentTo('fenxiao/team').map(({ level }) => level)).toEqual(['0', '2', '1', '0'])
})
