import type { PopWindow } from '@/features/layouts/contract'
import { storage } from '@/platform/storage'

/** The storage keys of a screen's popup counters. */
export interface PopupCounters {
  /** -1 after the customer has closed an advert, else the mode of the last one shown. */
  count: 'index_popwindow_count'
  /** The end of the day on which a daily advert was last shown. Without this key there are no daily adverts. */
  day?: 'index_popwindow_ex_time'
}

const endOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getTime() - 1

/** Whether to show the advert now; counts it if so. */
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
