import { onScopeDispose, watch } from 'vue'
import { onShow, useScreen, type Screen } from '@/platform/screens'
import { isMonthOld, removeStored, stored, storedKeys } from '@/platform/storage'
import { goBack } from './navigation'
import { currentCustomer, customerTime, isLoggedIn, isOwnLogin, isSameCustomer, loginTime } from './session'

/**
 * What the phone keeps belongs to the member, not to the login: it is there again in the member's next login, but not for others,
 * nor for a salesman whose customer has changed. It stays until it is finished or given up, or hasn't changed for a month.
 */

const prefix = 'ofDays-'

const keptKeys = () => storedKeys().filter((key) => key.startsWith(prefix))

/** Whether anything is kept for this screen, whoever it belongs to. */
export const hasKept = ({ keeps }: Screen) => keptKeys().some((key) => key.endsWith(`-${keeps}`))

/** In place of a login, for visitors. What a visitor has begun belongs to the next user who logs in. */
const nobody = -1

/**
 * A value that an open screen keeps on the phone. While the user pays or takes a photo, the phone may close the browser, and then
 * only the tab's history is left.
 */
export function keptByScreen<Value extends object>(
  name: string,
  example: Value,
  whose: 'member' | 'customer' = 'customer',
) {
  const saved = stored(`${prefix}${name}-${useScreen().keeps}`, {
    time: 0,
    login: nobody,
    customer: 0,
    value: example,
  })
  const login = isLoggedIn() ? loginTime() : nobody
  /** What is kept, if it is the user's. That includes what this screen has kept in a login that has ended since. */
  function find() {
    const last = saved.get()
    const isOwn = last && (last.login === nobody || last.login === login || isOwnLogin(last.login))
    return isOwn ? last : undefined
  }
  return {
    get() {
      const last = find()
      return last && (whose === 'member' || isSameCustomer(last.customer)) ? last.value : undefined
    },
    set(value: Value) {
      const last = saved.get()
      // If a member's login has ended on this screen, what was kept stays for the member's next login.
      if (login === nobody && last && !find()) return
      const hasEnded = login !== nobody && login !== loginTime()
      const customer = hasEnded && last ? last.customer : customerTime()
      saved.set({ time: Date.now(), login, customer, value })
    },
    remove() {
      if (find()) saved.remove()
    },
  }
}

/**
 * What the previous screen has handed over, which `take` finds. A screen that is open again, such as after a reload, has what it
 * got the first time. If that is gone, the screen leads back.
 */
export function useHandedOver<Value extends object>(
  name: string,
  example: Value,
  take: () => Value | undefined,
): Value | undefined {
  const { isAgain } = useScreen()
  const kept = keptByScreen(name, example, 'member')
  const value = kept.get() ?? (isAgain ? undefined : take())
  if (value) kept.set(value)
  else if (isAgain) onShow(() => goBack())
  return value
}

/** Keeps what is entered on this screen until the user leaves it. Returns what was entered before, such as before a reload. */
export function keepEntries<Entries extends object>(
  name: string,
  read: () => Entries,
  whose: 'member' | 'customer' = 'customer',
): Entries | undefined {
  const kept = keptByScreen(name, read(), whose)
  const before = kept.get()
  const login = loginTime()
  const opened = currentCustomer()
  // What is entered for one customer isn't kept for the next.
  const isSameUser = () => whose === 'member' || opened === currentCustomer()
  watch(read, (entries) => isSameUser() && kept.set(entries), { deep: true })
  onScopeDispose(() => {
    // If the login has ended, the user hasn't left the screen on purpose.
    if (login === loginTime()) kept.remove()
  })
  return before
}

for (const key of keptKeys()) {
  if (isMonthOld(stored(key, { time: 0 }).get() ?? { time: 0 })) removeStored(key)
}
