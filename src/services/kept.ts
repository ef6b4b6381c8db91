import { onScopeDispose, watch } from 'vue'
import { whenInForeground } from '@/platform/foreground'
import { onShow, useScreen } from '@/platform/screens'
import { removeStored, stored } from '@/platform/storage'
import { goBack } from './navigation'
import { currentLogin, customerTime, isLoggedIn, isOwn, loginTime } from './session'

/**
 * What the phone keeps for a member is his, not his login's: he finds it after the next one, but nobody else does, nor does a
 * salesman for another customer. It stays until it is done or given up. What nobody takes up again is forgotten after a month.
 */
export const isForgotten = ({ time }: { time: number }) => Math.abs(Date.now() - time) > 30 * 24 * 3600 * 1000

const prefix = 'ofDays-'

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
  /** A member's login may have ended on this screen: what is his stays until the next one. */
  const isFree = () => login !== nobody || (saved.get()?.login ?? nobody) === nobody
  return {
    get() {
      const last = saved.get()
      const isHis = last && (last.login === nobody || isOwn(last.login))
      return isHis && (whose === 'member' || last.customer === customerTime()) ? last.value : undefined
    },
    set(value: Value) {
      if (isFree()) saved.set({ time: Date.now(), login, customer: customerTime(), value })
    },
    remove() {
      if (isFree()) saved.remove()
    },
  }
}

/**
 * What the screen before this one has handed over, as `take` finds it. One that is open again has what it was handed then, or
 * nothing: who has nothing to see there is led back, unless the screen is `led` by itself.
 */
export function useHandedOver<Value extends object>(
  name: string,
  example: Value,
  take: () => Value | undefined,
  { led = false } = {},
): Value | undefined {
  const { isAgain } = useScreen()
  const kept = keptByScreen(name, example)
  const value = kept.get() ?? (isAgain ? undefined : take())
  const keep = () => value && kept.set(value)
  keep()
  // A salesman sees it for his next customer, as soon as he has read of him.
  watch(currentLogin, () => whenInForeground(keep))
  if (!value && isAgain && !led) onShow(() => goBack())
  return value
}

/** Keeps what the user enters on this screen until he leaves it. Returns what he had entered before. */
export function keepEntries<Entries extends object>(
  name: string,
  read: () => Entries,
  example = read(),
): Entries | undefined {
  const kept = keptByScreen(name, example)
  const before = kept.get()
  const [login, customer] = [loginTime(), customerTime()]
  watch(read, (entries) => customer === customerTime() && kept.set(entries), { deep: true })
  onScopeDispose(() => {
    // Whose login has ended hasn't left by himself.
    if (login === loginTime()) kept.remove()
  })
  return before
}

try {
  const isOld = (key: string) => isForgotten(stored(key, { time: 0 }).get() ?? { time: 0 })
  Object.keys(localStorage)
    .filter((key) => key.startsWith(prefix) && isOld(key))
    .forEach(removeStored)
} catch {
  // Blocked storage is empty.
}
