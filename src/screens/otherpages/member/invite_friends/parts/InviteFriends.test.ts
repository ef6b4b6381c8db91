import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import InviteFriends from './InviteFriends.vue'

const address = '/otherpages/member/invite_friends/invite_friends'
const day = new Date(2026, 2, 5).getTime() / 1000

test.each([
  [{ start_time: day, end_time: day + 86_400 }, '活动时间：2026-03-05至2026-03-06立即邀请'],
  [{ start_time: 0, end_time: day }, '活动时间：至2026-03-05立即邀请'],
  [{ start_time: 0, end_time: 0 }, '赚取好礼立即邀请'],
])('a programme with %o says when it takes place', async (times, text) => {
  const { shows } = openScreen(InviteFriends, address, { 'memberrecommend/info': times })
  await shows(text)
})

test.each([1, 5, 6])('the list of %i friends ends', async (count) => {
  const list = Array.from({ length: Math.min(count, 5) }, (_, index) => ({
    source_member_nickname: `药店${index}`,
  }))
  const answers = { 'memberrecommend/lists': { list, page_count: Math.ceil(count / 5) } }
  const { page, text, tap } = openScreen(InviteFriends, address, answers)
  await expect.poll(text).toContain(`药店${list.length - 1}`)
  if (count > 5) {
    answers['memberrecommend/lists'] = { list: [{ source_member_nickname: '药店5' }], page_count: 2 }
    await tap('查看更多')
  }
  await expect.poll(() => page.querySelectorAll('.invited-friends li').length).toBe(count)
  expect(text().includes('查看更多')).toBe(false)
  expect(text().includes('没有更多数据了')).toBe(count > 5)
})

test('a member reads what a friend brings, in figures and in words', async () => {
  const programme = { type: 'balance,point', balance: '5.00', point: '50', max_fetch: 3 }
  const { shows } = openScreen(InviteFriends, address, { 'memberrecommend/info': programme })
  await shows('￥5.00 现金红包 50 积分 分享给好友')
  await shows('可得5.00元红包奖励 可得50积分 奖励上限为3人')
})
