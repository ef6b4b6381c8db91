/*
 * Checks the texts and the chosen slot around the edges of two sales, with a gap between them and
 * time left after the last.
 */
import { expect, test } from 'vitest'
import { secondOfDay } from '@/services/time'
import { currentSlot, returnTimeText, transformSeckillTime } from './seckillSlots'

const hours = (start: number, end: number) => ({
  id: start,
  seckill_start_time: start * 3600,
  seckill_end_time: end * 3600,
})
const slots = [hours(8, 9), hours(12, 14)]

// At 07:59:59 the noon sale is 14401 seconds away, more than an hour, so it isn't announced as
// near; at 11:30:00 it is 1800 away.
test.each([
  ['07:59:59', '即将开始 敬请期待', 0, false],
  ['08:00:00', '抢购中 敬请期待', 0, true],
  ['09:00:00', '已结束 敬请期待', 1, false],
  ['11:30:00', '已结束 即将开始', 1, false],
  ['13:59:59', '已结束 抢购中', 1, true],
  ['15:00:00', '已结束 已结束', 1, false],
])('at %s the flash sales are %s', (time, texts, index, runs) => {
  const second = secondOfDay(new Date(`2026-03-05T${time}`))
  expect(slots.map((slot) => returnTimeText(slot, second)).join(' ')).toBe(texts)
  expect(currentSlot(slots, second)).toEqual({ index, runs })
})

test('times have two digits', () => {
  expect(transformSeckillTime(8 * 3600 + 5 * 60)).toBe('08:05')
})
