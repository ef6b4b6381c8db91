import type { PopWindow } from '@/contract/diyview'
import { storage } from '@/platform/storage'

/** Where a kind of screen counts its popup adverts. */
export interface PopupCounters {
  /** -1 once the customer has closed one, else the mode in which the last one opened. */
  count: 'index_popwindow_count'
  /** The last millisecond of the day of the last daily one; without this key there are none. */
  day?: 'index_popwindow_ex_time'
}

const endOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getTime() - 1

/** Whether the advert opens now; one that does has been counted. */
export function countPopup({ count }: PopWindow, counters: PopupCounters, now = new Date()): boolean {
  switch (String(count)) {
    case '0':
      storage.set(counters.count, 0)
      return true
    case '1':
      if (storage.get(counters.count) === -1) return false
      storage.set(counters.count, 1)
      return true
    case '2':
      if (!counters.day || (storage.get(counters.day) ?? 0) >= now.getTime()) return false
      storage.set(counters.day, endOfDay(now))
      return true
    default:
      return false
  }
}
