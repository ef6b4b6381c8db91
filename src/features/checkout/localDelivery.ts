import { timeStampTurnTime } from '@/services/time'
import type { LocalDeliveryRule } from './contract'

const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

/** The time of day, as in 09:05. */
const clockOf = (seconds: number) => timeStampTurnTime(seconds).slice(11, 16)

const clockAfterMidnight = (seconds: number) =>
  [seconds / 3600, (seconds % 3600) / 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')

function nameDays(days: string[]) {
  const isGapped = days.some((day, index) => index > 0 && Number(day) - Number(days[index - 1]) > 1)
  const names = days.map((day) => weekdays[Number(day)] ?? '')
  return isGapped ? names.join('、') : `${names.at(0)}至${names.at(-1)}`
}

export type LocalDelivery = ReturnType<typeof localDelivery>

/** When the shop delivers itself, for an order that is made now. `timestamp` is the shop's time. */
export function localDelivery(rule: LocalDeliveryRule | undefined, timestamp: number) {
  if (!rule?.time_is_open) {
    return { isSet: false, isOpen: true, start: '', end: '', text: '店铺未开启配送时间', proposal: undefined }
  }
  const { time_type, time_week: days } = rule
  // Hours that an earlier setting has left don't count.
  const start = clockAfterMidnight(time_type && rule.start_time)
  const end = clockAfterMidnight(time_type && rule.end_time)
  const isAllDay = start === end
  const shopTime = clockOf(timestamp)
  const isToday = !days.length || days.length === 7 || days.includes(String(new Date().getDay()))
  const isOpen = isToday && (isAllDay || shopTime <= end)

  let text = '全天'
  if (time_type !== 0 && !days.length) text = '店铺未设置配送时间'
  else if (time_type !== 0 && days.length < 7) text = `${start}-${end}（${nameDays(days)}）`
  return {
    /** The shop says when it delivers. */
    isSet: true,
    /** It still delivers today. */
    isOpen,
    /** The hours; equal ones mean all day. */
    start,
    end,
    text: isOpen ? text : `${text}（休息中）`,
    /** The time that the customer asks for unless he chooses another one. */
    proposal: isOpen && !isAllDay && shopTime < start ? start : clockOf(Date.now() / 1000),
  }
}
