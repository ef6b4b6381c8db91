const twoDigits = (number: number) => String(number).padStart(2, '0')

/** Formats seconds since the epoch as in 2024-03-05 09:07:02, in local time. Empty for an unset time. */
export function timeStampTurnTime(seconds: number | string | null | undefined, dateOnly = false): string {
  const stamp = Number(seconds)
  if (!(stamp > 0)) return ''
  const time = new Date(stamp * 1000)
  const date = [time.getFullYear(), twoDigits(time.getMonth() + 1), twoDigits(time.getDate())].join('-')
  if (dateOnly) return date
  return `${date} ${[time.getHours(), time.getMinutes(), time.getSeconds()].map(twoDigits).join(':')}`
}

/** The reverse. A date without a time is midnight. */
export function timeTurnTimeStamp(text: string): number {
  const [year = NaN, month = 1, day, hours, minutes, seconds] = (text.match(/\d+/g) ?? []).map(Number)
  return new Date(year, month - 1, day ?? 1, hours ?? 0, minutes ?? 0, seconds ?? 0).getTime() / 1000
}

/** Splits seconds into days, hours, minutes and seconds, with at least two digits each. */
export function countDown(seconds: number) {
  const left = seconds > 0 ? Math.floor(seconds) : 0
  const part = (number: number) => (number < 10 ? `0${number}` : number)
  return {
    d: part(Math.floor(left / 86400)),
    h: part(Math.floor(left / 3600) % 24),
    i: part(Math.floor(left / 60) % 60),
    s: part(left % 60),
  }
}

const weekdays = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

export function getToday() {
  const now = new Date()
  return {
    t: `${twoDigits(now.getHours())}:${twoDigits(now.getMinutes())}`,
    y: now.getFullYear(),
    m: twoDigits(now.getMonth() + 1),
    d: twoDigits(now.getDate()),
    w: weekdays[now.getDay()] ?? '',
  }
}

/** The first and last date of a month, given as 2024-02. */
export function getStartAndEndDate(month: string): [start: string, end: string] {
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) {
    throw new Error('Invalid date format. Please use YYYY-MM format.')
  }
  const [year = 0, number = 0] = month.split('-').map(Number)
  return [`${month}-01`, `${month}-${new Date(year, number, 0).getDate()}`]
}
