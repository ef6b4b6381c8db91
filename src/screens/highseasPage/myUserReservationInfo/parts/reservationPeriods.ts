import { dateText } from '@/services/time'

/** The names of the periods up to today, with how far each goes back. */
export const reservationPeriods = {
  近一周: { days: 7 },
  近一个月: { months: 1 },
  近半年: { months: 6 },
  近一年: { months: 12 },
}
export type ReservationPeriod = keyof typeof reservationPeriods

/** The first and the last day, as in 2024-03-05. If a month has no such day, it runs on into the next month. */
export function calculateDateRange(period: ReservationPeriod, today = new Date()): [string, string] {
  const { days = 0, months = 0 }: { days?: number; months?: number } = reservationPeriods[period]
  const begin = new Date(today.getFullYear(), today.getMonth() - months, today.getDate() - days)
  return [dateText(begin), dateText(today)]
}
