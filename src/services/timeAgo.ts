import { timeStampTurnTime } from './time'

const minute = 60_000
const hour = 60 * minute
const day = 24 * hour

/** How long ago a moment was, in words; after a week its date. Both times are in milliseconds. */
export function timeAgo(moment: number, now = Date.now()) {
  const past = now - moment
  if (past < minute) return '刚刚'
  if (past < hour) return `${Math.floor(past / minute)}分钟前`
  if (past < day) return `${Math.floor(past / hour)}小时前`
  if (past < 7 * day) return `${Math.floor(past / day)}天前`
  return timeStampTurnTime(moment / 1000, true)
}
