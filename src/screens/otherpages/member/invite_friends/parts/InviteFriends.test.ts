/*
 * Opens the invitation screen with prepared shop answers, keyed by endpoint, and checks what a
 * member then reads and what was sent to the shop. Several tests keep hold of the answers object
 * and change it midway, so the next request gets a different reply. Pages arrive asynchronously,
 * hence the polling; a plain check comes only after something has been waited for.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openPopups } from '@tests/openPopups'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import InviteFriends from './InviteFriends.vue'

const address = '/otherpages/member/invite_friends/invite_friends'
/**
 * Local midnight on 5 March 2026, in seconds, as months count from zero. Adding 86_400 gives the
 * next day, 2026-03-06.
 */
const day = new Date(2026, 2, 5).getTime() / 1000

test.each([
  [{ start_time: day, end_time: day + 86_400 }, '活动时间：2026-03-05至2026-03-06立即邀请'],
  [{ start_time: 0, end_time: day }, '活动时间：至2026-03-05立即邀请'],
  [{ start_time: 0, end_time: 0 }, '赚取好礼立即邀请'],
])('a programme with %o says when it takes place', async (times, period) => {
  const { shows, text } = openScreen(InviteFriends, address, { 'memberrecommend/info': times })
  await shows(period)
  // Without rules, there is nothing to open.
  expect(text()).not.toContain('活动说明')
})

test.each([1, 5, 6])('the list of %i friends ends', async (count) => {
  // The first answer holds five friends at most. Six friends give five rows and a page count of 2,
  // while five give a page count of 1, so no further page is offered.
  const list = Array.from({ length: Math.min(count, 5) }, (_, index) => ({
    source_member_nickname: `药店${index}`,
  }))
  const answers = { 'memberrecommend/lists': { list, page_count: Math.ceil(count / 5) } }
  const { page, text, tap } = openScreen(InviteFriends, address, answers)
  await expect.poll(text).toContain(`药店${list.length - 1}`)
  if (count > 5) {
    // Must be in place before the tap, which fetches the second page. It holds only the sixth
    // friend, so 5 + 1 rows make 6.
    answers['memberrecommend/lists'] = { list: [{ source_member_nickname: '药店5' }], page_count: 2 }
    await tap('查看更多')
  }
  await expect.poll(() => page.querySelectorAll('.invited-friends li').length).toBe(count)
  expect(text().includes('查看更多')).toBe(false)
  // The closing line is expected only after a further page was loaded, not under a list that
  // fitted on one.
  expect(text().includes('没有更多数据了')).toBe(count > 5)
})

test('a member reads what a friend brings, in figures and in words', async () => {
  const programme = { type: 'balance,point', balance: '5.00', point: '50', max_fetch: 3 }
  const { shows } = openScreen(InviteFriends, address, { 'memberrecommend/info': programme })
  await shows('￥5.00 现金红包 50 积分 分享给好友')
  await shows('可得5.00元红包奖励 可得50积分 奖励上限为3人')
})

test('a member gets a new poster each time, and the shop makes none unless asked', async () => {
  const answers: Record<string, object> = {
    'member/id': { code: 0, data: 7 },
    'memberrecommend/poster': { code: -1, message: '海报正在更新' },
  }
  const { page, tap, shows, sentTo } = openScreen(withPopups(InviteFriends), address, answers)
  // Waits until the member's id has arrived, as both the shared path and the poster's parameter
  // carry it.
  await expect.poll(() => topScreen.value.share?.().path).toBe('/pages/index/index/index?source_member=7')
  await tap('立即邀请')
  await tap('取消分享')
  const invite = async () => {
    await tap('立即邀请')
    await tap('生成分享海报')
  }
  await invite()
  await shows('海报正在更新')
  const fields = { page: '/pages/index/index/index', qrcode_param: '{"source_member":7}' }
  // The array must match in length too, so this also proves that opening the choice and cancelling
  // it sent no request for a poster.
  expect(sentTo('memberrecommend/poster')).toMatchObject([fields])
  for (const path of ['upload/a.png', 'upload/b.png']) {
    // Closes what the previous round left open before the member invites again.
    for (const popup of openPopups()) popup.close()
    answers['memberrecommend/poster'] = { path }
    await invite()
    // Takes the last image, in case an earlier poster is still in the page.
    const poster = () => [...page.querySelectorAll('[alt=邀请海报]')].at(-1)?.getAttribute('src')
    await expect.poll(poster).toContain(path)
  }
})

test('each friend is listed with what that friend has brought, and when', async () => {
  // 09:07:02 local time, so that hours and minutes below ten show whether they are padded. The
  // second friend comes exactly a day later.
  const create_time = new Date(2026, 2, 5, 9, 7, 2).getTime() / 1000
  const { page } = openScreen(InviteFriends, address, {
    'memberrecommend/lists': {
      list: [
        { source_member_nickname: '春晖大药房', create_time, balance: '5.00', point: 50 },
        { source_member_nickname: '安和堂药店', create_time: create_time + 86_400, coupon_num: 2 },
      ],
      page_count: 1,
    },
  })
  const friends = () =>
    [...page.querySelectorAll('.invited-friends li')].map(({ textContent }) => textContent.replace(/\s/g, ''))
  await expect
    .poll(friends)
    .toEqual(['春晖大药房2026-03-0509:07:025.00元现金红包+50积分', '安和堂药店2026-03-0609:07:022张优惠券'])
})

test('a member can invite friends even while the shop can’t say what that brings', async () => {
  const refusal = { code: -1, message: '系统升级中' }
  const { page, control, sentTo } = openScreen(InviteFriends, address, {
    'memberrecommend/info': refusal,
    'member/id': refusal,
  })
  await control('立即邀请')
  // Waits for the refused request first. Otherwise the next check could pass before anything had
  // covered the screen.
  await expect.poll(() => sentTo('member/id').length).toBeGreaterThan(0)
  // Nothing covers the screen any more.
  await expect.poll(() => page.querySelector('[role=status]')).toBeNull()
})

test('a member whose friends can’t be listed isn’t told that there are none', async () => {
  const answers: Record<string, object> = {
    'memberrecommend/lists': { code: -1, message: '好友列表更新中' },
  }
  const { text, tap, shows, sentTo } = openScreen(InviteFriends, address, answers)
  await shows('好友列表更新中')
  expect(text()).not.toContain('您还没有邀请到新朋友')
  answers['memberrecommend/lists'] = { list: [{ source_member_nickname: '春晖大药房' }], page_count: 1 }
  await tap('好友列表更新中，点击重试')
  await shows('春晖大药房')
  // The retry asks for page 1 again, so a refused page isn't skipped. Fields arrive as strings
  // here.
  expect(sentTo('memberrecommend/lists').at(-1)).toMatchObject({ page: '1' })
})
