const twoDigits = (number: number) => String(number).padStart(2, '0')

/** As in 2024-03-05, in local time. */
export const dateText = (time: Date) =>
  [time.getFullYear(), twoDigits(time.getMonth() + 1), twoDigits(time.getDate())].join('-')

/** Writes a month such as 2024-03 as 2024年03月. */
export const monthName = (month: string) => month.replace('-', '年') + '月'

/** The first and the last day of a month such as 2024-03; absent when it isn't one. */
export function getStartAndEndDate(month: string): [string, string] | undefined {
  const [, year, number] = /^(\d{4})-(\d{2})$/.exec(month) ?? []
  return year && number ? [`${month}-01`, dateText(new Date(Number(year), Number(number), 0))] : undefined
}

/** Formats seconds since the epoch as in 2024-03-05 09:07:02, in local time. Empty for an unset time. */
export function timeStampTurnTime(seconds: number | string | null | undefined, dateOnly = false): string {
  const stamp = Number(seconds)
  if (!(stamp > 0)) return ''
  const time = new Date(stamp * 1000)
  const date = dateText(time)
  if (dateOnly) return date
  return `${date} ${[time.getHours(), time.getMinutes(), time.getSeconds()].map(twoDigits).join(':')}`
}

/** When something ends by this phone's clock, in milliseconds; 0 when it has ended. Both times are the shop's, in seconds. */
export const endOf = (end_time: number, timestamp: number) =>
  end_time > timestamp ? Date.now() + (end_time - timestamp) * 1000 : 0

/** Seconds since midnight. */
export const secondOfDay = (time: Date) => time.getHours() * 3600 + time.getMinutes() * 60 + time.getSeconds()

/** Whether a time such as 09:30 is within hours, which may run across midnight, as from 22:00 to 02:00. */
export const isWithin = (time: string, [first, last]: readonly [first: string, last: string]) =>
  first <= last ? first <= time && time <= last : first <= time || time <= last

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
