import { dateText, getStartAndEndDate } from '@/services/time'

/** The first and the last day of today or of this month, as other screens ask for them. */
export function daysOf(transfer: string | undefined, now = new Date()): [string, string] | undefined {
  const today = dateText(now)
  if (transfer === 'today') return [today, today]
  return transfer === 'month' ? getStartAndEndDate(today.slice(0, 7)) : undefined
}
