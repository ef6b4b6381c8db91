/*
 * Opens the points screen and checks how amounts are rounded, that they are fetched again on
 * return, and which period counts as today.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Point from './point.vue'

test.each([
  ['120.9', '120'],
  ['0.4', '0'],
])('%s points count as %s, and what was spent has no sign', async (point, whole) => {
  // Amounts are cut, not rounded: 120.9 gives 120, and -35.60 gives 35 without its sign.
  const answers = { 'memberaccount/info': { point }, 'memberaccount/sum': { code: 0, data: '-35.60' } }
  const { shows, comeBack, sentTo } = openScreen(Point, '/otherpages/member/point/point', answers)
  await shows(`当前积分 ${whole} 累计积分`)
  await shows('累计消费 35')
  expect(sentTo('memberaccount/sum').map(({ query_type }) => query_type)).toEqual([
    'income',
    'pay',
    undefined,
  ])
  answers['memberaccount/sum'].data = '-40'
  comeBack()
  await shows('累计消费 40')
})

test('the points of today are those since midnight', async () => {
  // Fakes only the date, so the timers that polling needs keep running.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 5, 12) })
  onTestFinished(() => void vi.useRealTimers())
  const { shows } = openScreen(Point, '/otherpages/member/point/point', {
    'memberaccount/info': { point: 120 },
    'memberaccount/sum': ({ start_time, end_time }) => ({
      code: 0,
      data: start_time ? (Number(end_time) - Number(start_time)) / 3600 : 0,
    }),
  })
  await shows('今日获得 12')
})
