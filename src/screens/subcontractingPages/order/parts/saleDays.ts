import { dateText } from '@/services/time'

/** The first and the last day of today or of this month, as other screens ask for them. */
export function daysOf(transfer: string | undefined, today = new Date()): [string, string] | undefined {
  if (transfer === 'today') return [dateText(today), dateText(today)]
  if (transfer !== 'month') return undefined
  const [year, month] = [today.getFullYear(), today.getMonth()]
  return [dateText(new Date(year, month, 1)), dateText(new Date(year, month + 1, 0))]
}
