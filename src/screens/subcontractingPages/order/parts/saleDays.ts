import { getStartAndEndDate } from '@/services/time'

/** The first and the last day of what another screen asks for: "today", this "month", or months as in "2024-03~2024-05". */
export function daysOf(transfer: string | undefined, today: string): [string, string] | undefined {
  if (transfer === 'today') return [today, today]
  const [begin = '', end = begin] = transfer === 'month' ? [today.slice(0, 7)] : (transfer?.split('~') ?? [])
  const [first] = getStartAndEndDate(begin) ?? []
  const [, last] = getStartAndEndDate(end) ?? []
  return first && last ? [first, last] : undefined
}
