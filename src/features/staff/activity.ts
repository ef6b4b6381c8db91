import { dateText } from '@/services/time'
import type { FilterSection } from '@/ui/lists/filters'

/** Periods up to now, with the shop's numbers for them. */
export const periods = [
  { name: '近一周', value: 1 },
  { name: '近一个月', value: 2 },
  { name: '近半年', value: 3 },
  { name: '近一年', value: 4 },
]

/** When customers were active; months as in 2024-03. */
interface ActivityFilter extends Record<string, string | number> {
  startTime: string
  endTime: string
  timeType: number
}

export const anyTime: ActivityFilter = { startTime: '', endTime: '', timeType: 1 }

/** The period that a list opens with: the one given by the screen before, otherwise this month. */
export function firstPeriod(timeType?: string): ActivityFilter {
  if (periods.some(({ value }) => String(value) === timeType))
    return { ...anyTime, timeType: Number(timeType) }
  const month = dateText(new Date()).slice(0, 7)
  return { ...anyTime, startTime: month, endTime: month }
}

export const activitySections: FilterSection<'startTime' | 'endTime' | 'timeType'>[] = [
  { title: '开始时间', kind: 'moment', type: 'month', field: 'startTime', placeholder: '点击选择' },
  { title: '结束时间', kind: 'moment', type: 'month', field: 'endTime', placeholder: '点击选择' },
  { title: '近期筛选', kind: 'choices', field: 'timeType', choices: periods },
]
