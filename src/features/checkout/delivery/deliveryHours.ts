import { isWithin, timeStampTurnTime } from '@/services/time'
import type { LocalDeliveryRule } from '../contract'

const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

/** The time of day, as in 09:05. */
const clockOf = (seconds: number) => timeStampTurnTime(seconds).slice(11, 16)
/** The shop's time now. The phone's own clock may be wrong. */
const clockNow = (ahead: number) => clockOf(Date.now() / 1000 + ahead)

const clockAfterMidnight = (seconds: number) =>
  [seconds / 3600, (seconds % 3600) / 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')

function nameDays(days: readonly number[]) {
  const isGapped = days.some((day, index) => index > 0 && (Number(days[index - 1]) + 1) % 7 !== day)
  const names = days.map((day) => weekdays[day] ?? '')
  return isGapped || names.length === 1 ? names.join('、') : `${names.at(0)}至${names.at(-1)}`
}

export type DeliveryHours = ReturnType<typeof deliveryHours>

/**
 * The hours of local delivery for an order that is made now. `timestamp` is the shop's time. `comesLater` is for goods that are
 * delivered on a later day.
 */
export function deliveryHours(rule: LocalDeliveryRule | undefined, timestamp: number, comesLater = false) {
  /** By how many seconds the shop's clock is ahead of the phone's. */
  const ahead = timestamp - Date.now() / 1000
  if (!rule?.time_is_open) {
    return { isSet: false, isOpen: true, start: '', end: '', ahead, comesLater, text: '店铺未开启配送时间' }
  }
  const { time_type } = rule
  const days = rule.time_week.length < 7 ? rule.time_week.map(Number) : []
  // With `time_type` 0, the hours may be left over from an earlier setting.
  const start = clockAfterMidnight(time_type && rule.start_time)
  const end = clockAfterMidnight(time_type && rule.end_time)
  const isAllDay = start === end
  const delivers = (day: number) => !days.length || days.includes(day % 7)
  const today = new Date().getDay()
  const isOver = clockOf(timestamp) > end
  // Hours across midnight belong to the day on which they begin.
  const isOvernight = end < start
  const isOpen = delivers(today)
    ? isAllDay || isOvernight || !isOver
    : isOvernight && delivers(today + 6) && !isOver
  let text = isAllDay ? '全天' : `${start}-${end}`
  if (days.length) text += `（${nameDays(days)}）`
  else if (time_type && isAllDay && !rule.time_week.length) text = '店铺未设置配送时间'
  return {
    /** The shop says when it delivers. */
    isSet: true,
    /** The shop still delivers today. */
    isOpen,
    /** The hours; equal ones mean all day. */
    start,
    end,
    ahead,
    comesLater,
    text: isOpen ? text : `${text}（休息中）`,
  }
}

/** The first and the last time that can still be asked for. */
export function hoursLeft({ start, end, ahead, comesLater }: DeliveryHours): [first: string, last: string] {
  const now = clockNow(ahead)
  if (end < start) return [!comesLater && isWithin(now, [start, end]) ? now : start, end]
  const [first, last] = start < end ? [start, end] : ['00:00', '23:59']
  const [, next = first] = [first, comesLater ? first : now, last].sort()
  return [next, last]
}

/** The time that is sent with an order: the one that the customer has chosen, unless it has passed meanwhile. */
export function timeFor(hours: DeliveryHours, chosen = clockNow(hours.ahead)) {
  if (!hours.isSet) return undefined
  const left = hoursLeft(hours)
  return chosen < left[0] && !isWithin(chosen, left) ? left[0] : chosen
}
