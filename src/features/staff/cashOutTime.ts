import { stored } from '@/platform/storage'

/** The first and the last day of a commission statement. The next screen takes them and shows what the statement consists of. */
export const cashOutTime = stored('cashOut_time', [''])

export function takeStatementDays() {
  const days = cashOutTime.get()
  cashOutTime.remove()
  return days?.length === 2 ? days : []
}
