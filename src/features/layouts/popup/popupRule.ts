import { stored } from '@/platform/storage'

/** The storage keys by which a screen remembers its popup adverts. */
export interface PopupKeys {
  /** -1 after the customer has closed an advert, otherwise the mode of the last one shown that wasn't daily. */
  count: string
  /** The end of the day on which a daily advert was last shown. Without this key there are no daily adverts. */
  day?: string
  /** Adverts may open whenever the screen shows, not only as it opens. */
  everyShow?: boolean
}

const endOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getTime() - 1

/** When adverts open. `mode` is the advert's `count`: 0 always, 1 until one was closed, 2 once a day. */
export function popupRule(keys: PopupKeys) {
  const count = stored(keys.count, 0)
  const day = keys.day ? stored(keys.day, 0) : undefined
  return {
    isDue(mode: number, now = new Date()) {
      if (mode === 1) return count.get() !== -1
      if (mode === 2) return day !== undefined && (day.get() ?? 0) < now.getTime()
      return mode === 0
    },
    opened(mode: number, now = new Date()) {
      if (mode === 2) day?.set(endOfDay(now))
      else count.set(mode)
    },
    closed: () => count.set(-1),
  }
}
