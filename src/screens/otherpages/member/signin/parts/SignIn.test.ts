/*
 * Opens the sign-in screen with a given streak and today's state, and checks the promised points,
 * the button and the requests. Points always belong to the next sign-in: today's before signing
 * in, tomorrow's afterwards. Some tests change an answer while the screen is open, to act as a
 * second phone or a new day.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { openScreen } from '@tests/openScreen'
import SignIn from './SignIn.vue'

/**
 * Day 0 holds the daily reward. Day 3 adds to it, so the third day brings 5 + 20 = 25 points.
 */
const rules = [
  { day: 0, point: 5, growth: 0 },
  { day: 3, point: 20, growth: 0 },
]
/**
 * Extra answers come last, so they replace the usual ones.
 */
const open = (sign_days_series: number, issign: number, more: Record<string, object> = {}) =>
  openScreen(SignIn, '/otherpages/member/signin/signin', {
    'member/info': { member_id: 7, sign_days_series },
    'membersignin/issign': { code: 0, data: issign },
    'membersignin/award': { cycle: 30, reward: rules },
    'membersignin/getSignStatus': { is_use: 1 },
    ...more,
  })

test.each([
  ['before today’s sign-in', 1, 0, '已连续签到 1 天', '+5 今日积分', '立即签到'],
  ['before a day that brings more', 2, 0, '已连续签到 2 天', '+25 今日积分', '立即签到'],
  ['after today’s sign-in', 2, 1, '已连续签到 2 天', '+25 明日积分', '今日已签到'],
])('%s, a member reads what the next one brings', async (_, streak, issign, ...texts) => {
  const { page, control, shows, sentTo } = open(streak, issign)
  for (const text of [...texts, '每30天为一个签到周期', '每日签到奖励5积分连续签到3天，额外奖励20积分'])
    await shows(text)
  expect(page.querySelectorAll('.sign-in-days__signed')).toHaveLength(streak)
  expect(await control(issign ? '今日已签到' : '立即签到')).toHaveProperty('disabled', Boolean(issign))
  expect(sentTo('memberaccount/sum')).toMatchObject([
    { account_type: 'point', from_type: 'signin' },
    { account_type: 'growth', from_type: 'signin' },
  ])
})

test('nobody can sign in while the shop doesn’t want it', async () => {
  const { shows, tap, sentTo } = open(2, 0, { 'membersignin/getSignStatus': { is_use: 0 } })
  await shows('签到未开启')
  notice.title = ''
  // The button can still be tapped, and explains itself instead of asking the shop.
  await tap('签到未开启')
  await expect.poll(() => notice.title).toBe('签到未开启')
  expect(sentTo('membersignin/signin')).toEqual([])
})

test('the day of a sign-in is that of the shop, even if the phone has a wrong date', async () => {
  // Half past midnight on a fixed day, which differs from the date of the device that runs the
  // test.
  const timestamp = new Date(2026, 2, 5, 0, 30).getTime() / 1000
  const { shows } = open(2, 0, { 'membersignin/issign': { code: 0, data: 0, timestamp } })
  await shows('2026-03-05')
})

test('a member who has already signed in on a different phone sees that after another try', async () => {
  // The answer is a function, so each request reads the present value.
  let issign = 0
  const { tap, shows, control, sentTo } = open(2, 0, {
    'membersignin/issign': () => ({ code: 0, data: issign }),
    'membersignin/signin': { code: -1, message: '今日已签到，请明日再来' },
  })
  await control('立即签到')
  await shows('+25 今日积分')
  // The other phone signs in now, while this screen still offers the button. The refused try must
  // make it fetch the state again.
  issign = 1
  notice.title = ''
  await tap('立即签到')
  await expect.poll(() => notice.title).toBe('今日已签到，请明日再来')
  await shows('+25 明日积分')
  expect(await control('今日已签到')).toHaveProperty('disabled', true)
  expect(sentTo('membersignin/signin')).toHaveLength(1)
})

test('a member who left the screen open overnight can sign in again', async () => {
  const at = (day: number) => new Date(2026, 2, day, 8).getTime() / 1000
  const answer = { code: 0, data: 1, timestamp: at(5) }
  const { control, shows, comeBack } = open(2, 1, { 'membersignin/issign': answer })
  await control('今日已签到')
  await shows('2026-03-05')
  // Changes the very object that the screen's next request is answered with, before the member
  // comes back.
  Object.assign(answer, { data: 0, timestamp: at(6) })
  comeBack()
  await shows('2026-03-06')
  expect(await control('立即签到')).toHaveProperty('disabled', false)
})

test('where a sign-in brings only growth, no points are promised', async () => {
  const reward = [{ day: 0, point: 0, growth: 2 }]
  const { shows, text } = open(1, 0, { 'membersignin/award': { cycle: 30, reward } })
  await shows('每日签到奖励2成长值')
  expect(text()).not.toContain('今日积分')
})
