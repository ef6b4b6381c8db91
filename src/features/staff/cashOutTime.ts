import { stored } from '@/platform/storage'

/** The first and the last day of a commission statement, for the one screen that shows what is behind it. */
export const cashOutTime = stored('cashOut_time', [''])

export function takeStatementDays() {
  const days = cashOutTime.get()
  cashOutTime.remove()
  return days?.length === 2 ? days : []
}
