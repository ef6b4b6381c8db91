import { onScopeDispose, watch } from 'vue'
import { onShow, useScreen, type Screen } from '@/platform/screens'
import { isMonthOld, removeStored, stored, storedKeys } from '@/platform/storage'
import { goBack } from './navigation'
import { currentCustomer, customerTime, isLoggedIn, isOwnLogin, isSameCustomer, loginTime } from './session'

/**
 * What the phone keeps for a member is his, not his login's: he finds it after the next one, but nobody else does, nor does a
 * salesman for another customer. It stays until it is done or given up. What nobody takes up again is forgotten after a month.
 */

const prefix = 'ofDays-'

const keptKeys = () => storedKeys().filter((key) => key.startsWith(prefix))

/** Whether there is something of this screen, whoever's it is. */
export const hasKept = ({ keeps }: Screen) => keptKeys().some((key) => key.endsWith(`-${keeps}`))

/** In place of a login: what a visitor has begun is for whoever logs in next. */
const nobody = -1

/**
 * A value that an open screen keeps on the phone: it may end the browser while its user pays or takes a photo, and then only
 * leaves the tab its history.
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
  /** What is his. This screen may also have kept it before his login ended. */
  function find() {
    const last = saved.get()
    const isHis = last && (last.login === nobody || last.login === login || isOwnLogin(last.login))
    return isHis ? last : undefined
  }
  return {
    get() {
      const last = find()
      return last && (whose === 'member' || isSameCustomer(last.customer)) ? last.value : undefined
    },
    set(value: Value) {
      const last = saved.get()
      // A member's login may have ended on this screen: what is his stays for the next one.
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
 * What the screen before this one has handed over, as `take` finds it. One that is open again has what it was handed then, or
 * nothing: then it leads back.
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

/** Keeps what the user enters on this screen until he leaves it. Returns what he had entered before. */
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
  const isHis = () => whose === 'member' || opened === currentCustomer()
  watch(read, (entries) => isHis() && kept.set(entries), { deep: true })
  onScopeDispose(() => {
    // Whose login has ended hasn't left by himself.
    if (login === loginTime()) kept.remove()
  })
  return before
}

for (const key of keptKeys()) {
  if (isMonthOld(stored(key, { time: 0 }).get() ?? { time: 0 })) removeStored(key)
}
