import { getStartAndEndDate } from '@/services/time'

/** The first and the last day of today, of this month or of months as in "2024-03~2024-05", as other screens ask for them. */
export function daysOf(transfer: string | undefined, today: string): [string, string] | undefined {
  if (transfer === 'today') return [today, today]
  const [begin = '', end = begin] = transfer === 'month' ? [today.slice(0, 7)] : (transfer?.split('~') ?? [])
  const [first] = getStartAndEndDate(begin) ?? []
  const [, last] = getStartAndEndDate(end) ?? []
  return first && last ? [first, last] : undefined
}
