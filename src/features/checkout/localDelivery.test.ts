/*
 * Checks the text, the open state and the proposed time that localDelivery gives for hours from
 * 09:00 to 18:00. The clock is frozen at noon on a Thursday: the weekday and a proposal of the
 * current time come from the device's clock, whereas the shop's time of day comes from the
 * timestamp passed in.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { localDelivery } from './localDelivery'

const hour = 3600
const rule = { time_is_open: true, time_type: 1, time_week: [], start_time: 9 * hour, end_time: 18 * hour }
/** A Thursday. */
const at = (hours: number, minutes: number) => new Date(2026, 2, 5, hours, minutes).getTime() / 1000

beforeEach(() => {
  vi.useFakeTimers({ now: at(12, 0) * 1000 })
})
afterEach(() => vi.useRealTimers())

test.each([
  [['1', '2', '3', '4', '5'], '09:00-18:00（周一至周五）'],
  [['1', '3', '5'], '09:00-18:00（周一、周三、周五）（休息中）'],
  [['6', '0'], '09:00-18:00（周六至周日）（休息中）'],
  [['0', '1', '2', '3', '4', '5', '6'], '全天'],
  [[], '店铺未设置配送时间'],
])('the days %j read %s', (time_week, text) => {
  expect(localDelivery({ ...rule, time_week }, at(12, 0)).text).toBe(text)
})

// `rule` has no days here, which excludes none, so only the hours decide. 18:00 still counts
// because the end is inclusive.
test.each([
  { name: 'before its hours', time: at(8, 30), isOpen: true, proposal: '09:00' },
  { name: 'in its last minute', time: at(18, 0), isOpen: true, proposal: '12:00' },
  { name: 'after its hours', time: at(18, 1), isOpen: false, proposal: '12:00' },
  { name: 'at any time', time: at(23, 0), other: { end_time: 9 * hour }, isOpen: true, proposal: '12:00' },
  { name: 'all day', time: at(23, 0), other: { time_type: 0 }, isOpen: true, proposal: '12:00' },
])('the shop delivers $name: $isOpen', ({ time, other, isOpen, proposal }) => {
  expect(localDelivery({ ...rule, ...other }, time)).toMatchObject({ isOpen, proposal })
})
