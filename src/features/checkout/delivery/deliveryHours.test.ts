/*
 * Checks how a shop's rule becomes a readable text, whether the shop still delivers at a given
 * time, and which time `timeFor` gives an order. Times are passed in seconds as the shop's clock
 * has them, while the faked system clock plays the phone, so the two can differ.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deliveryHours, timeFor } from './deliveryHours'

const hour = 3600
const rule = { time_is_open: true, time_type: 1, time_week: [], start_time: 9 * hour, end_time: 18 * hour }
const overnight = { start_time: 22 * hour, end_time: 2 * hour }
/** A Thursday. */
const at = (hours: number, minutes: number) => new Date(2026, 2, 5, hours, minutes).getTime() / 1000

beforeEach(() => {
  vi.useFakeTimers({ now: at(12, 0) * 1000 })
})
afterEach(() => vi.useRealTimers())

// Sunday, "0", comes after Saturday, so 6 and 0 form a range, but 1, 2 and 0 don't. All seven days
// read like none. Hours from 0 to 0 count as unset, unlike `time_type` 0, which means all day
// whatever the hours are.
test.each([
  [{ time_week: ['1', '2', '3', '4', '5'] }, '09:00-18:00（周一至周五）'],
  [{ time_week: ['1', '3', '5'] }, '09:00-18:00（周一、周三、周五）（休息中）'],
  [{ time_week: ['6', '0'] }, '09:00-18:00（周六至周日）（休息中）'],
  [{ time_week: ['1', '2', '0'] }, '09:00-18:00（周一、周二、周日）（休息中）'],
  [{ time_week: ['4'] }, '09:00-18:00（周四）'],
  [{ time_week: ['1', '2', '3', '4', '5', '6'] }, '09:00-18:00（周一至周六）'],
  [{ time_week: ['0', '1', '2', '3', '4', '5', '6'] }, '09:00-18:00'],
  [{ time_week: [] }, '09:00-18:00'],
  [{ time_week: ['4'], time_type: 0 }, '全天（周四）'],
  [{ time_week: [], start_time: 0, end_time: 0 }, '店铺未设置配送时间'],
])('the rule %j reads %s', (changes, text) => {
  expect(deliveryHours({ ...rule, ...changes }, at(12, 0)).text).toBe(text)
})

// `isOpen` doesn't wait for the hours to begin: at noon it already holds for a window from 22:00.
// At 01:00 on Thursday, Wednesday's window still runs until 02:00.
test.each([
  ['in its last minute', at(18, 0), {}, true],
  ['after its hours', at(18, 1), {}, false],
  ['at any time', at(23, 0), { end_time: 9 * hour }, true],
  ['all day', at(23, 0), { time_type: 0 }, true],
  ['across midnight, in the evening', at(23, 0), overnight, true],
  ['across midnight, before the evening', at(12, 0), overnight, true],
  ['across midnight, if only yesterday had hours', at(1, 0), { ...overnight, time_week: ['3'] }, true],
  ['across midnight, after yesterday’s hours', at(3, 0), { ...overnight, time_week: ['3'] }, false],
])('the shop delivers %s or not', (_, time, changes, isOpen) => {
  expect(deliveryHours({ ...rule, ...changes }, time).isOpen).toBe(isOpen)
})

// `asked` is the time without a choice; `chosen` holds a choice and what becomes of it. At noon,
// 10:30 has passed and becomes 12:00, but stays for another day. 01:30 stays too if the window
// runs overnight, as it is still ahead.
test.each([
  { name: 'before the hours', now: at(8, 30), asked: '09:00', chosen: ['08:45', '09:00'] },
  { name: 'within the hours', now: at(12, 0), asked: '12:00', chosen: ['10:30', '12:00'] },
  { name: 'later today', now: at(12, 0), asked: '12:00', chosen: ['16:15', '16:15'] },
  { name: 'for another day', now: at(12, 0), asked: '12:00', chosen: ['10:30', '10:30'], comesLater: true },
  { name: 'at noon for the night', now: at(12, 0), asked: '22:00', chosen: ['01:30', '01:30'], ...overnight },
  { name: 'in the evening', now: at(23, 0), asked: '23:00', chosen: ['22:30', '23:00'], ...overnight },
  { name: 'after midnight', now: at(1, 0), asked: '01:00', chosen: ['00:30', '01:00'], ...overnight },
  {
    name: 'on a phone whose clock is fast',
    now: at(12, 0),
    phone: at(15, 0),
    asked: '12:00',
    chosen: ['12:30', '12:30'],
  },
])(
  'an order never asks for a time that has passed: $name',
  ({ now, phone = now, asked, chosen, comesLater, ...changes }) => {
    // The phone shows 15:00 in the last row, yet 12:30 stays, because the shop's noon is what
    // counts.
    vi.setSystemTime(phone * 1000)
    const hours = deliveryHours({ ...rule, ...changes }, now, comesLater)
    expect([timeFor(hours), timeFor(hours, chosen[0])]).toEqual([asked, chosen[1]])
  },
)
