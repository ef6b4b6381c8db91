import { test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import Point from './point.vue'

test('points are whole, and what was spent has no sign', async () => {
  const { shows } = openScreen(Point, '/otherpages/member/point/point', {
    'memberaccount/info': { point: '120.9' },
    'memberaccount/sum': { code: 0, data: '-35.60' },
  })
  await shows('当前积分 120')
  await shows('累计消费 35')
})
