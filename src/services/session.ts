import { ref } from 'vue'
import { onForeground } from '@/platform/foreground'
import { removeStored, stored } from '@/platform/storage'
import { token } from './token'

/** 1 after a forced logout. */
const loginLock = stored('loginLock', 0)

/** What belongs to the user and leaves the phone with his login. */
const personal = [
  'userInfo',
  'authInfo',
  'unbound',
  'imgurl_key_qua',
  'imgurl_key',
  'addressInfo',
  'mobile_key',
  'password_mobile_key',
  'refundInfo',
  'lastOrder',
  'lin_salesman_info',
  'selectMemberInfo',
]

const login = ref(0)

/** When a login last began or ended on this phone, in whichever tab. */
const changedAt = stored('loginChangedAt', 0)
let known = changedAt.get()

/**
 * Counts the logins on this phone. A request remembers the number, so that its late answer can't change a later login.
 * As the `key` of a component, it rebuilds what belongs to the user.
 */
export const currentLogin = () => login.value

/** Names the login that holds on this phone, also after a reload of the app. */
export const loginTime = () => changedAt.get() ?? 0

export const storedToken = () => token.get() || undefined

function changeLogin(change: () => void) {
  login.value += 1
  personal.forEach(removeStored)
  change()
  // Last: the other tabs then read all the rest.
  known = Date.now()
  changedAt.set(known)
}

/** Calls `changed` when a login has begun or ended in another tab. */
export function followOtherTabs(changed: () => void) {
  function check() {
    if (changedAt.get() === known) return
    known = changedAt.get()
    login.value += 1
    changed()
  }
  window.addEventListener('storage', check)
  // A tab that was asleep may have missed it.
  onForeground(check)
}

export const beginLogin = (newToken: string) =>
  changeLogin(() => {
    token.set(newToken)
    loginLock.remove()
  })

/** After a logout, or when the shop has ended the login. */
export const endLogin = () =>
  changeLogin(() => {
    token.remove()
    loginLock.set(1)
  })

export const renewToken = (newToken: string) => token.set(newToken)

export const dropToken = () => token.remove()
