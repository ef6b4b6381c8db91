import { ref } from 'vue'
import { onForeground } from '@/platform/foreground'
import { removeStored, stored } from '@/platform/storage'
import { token } from './token'

/** 1 after a forced logout. */
const loginLock = stored('loginLock', 0)

/** What belongs to the user and leaves the phone with his login. */
const personal = [
  'userInfo',
  'servedCustomer',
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
  'delivery',
]

const login = ref(0)

/** When a login last began or ended on this phone, and when its user last got another customer, in whichever tab. */
const changedAt = stored('loginChangedAt', 0)
const customerChangedAt = stored('customerChangedAt', 0)
const lastChange = () => Math.max(changedAt.get() ?? 0, customerChangedAt.get() ?? 0)
let known = lastChange()

/**
 * Counts the logins on this phone, and the customers whom its salesman orders for: the shop shows him their prices and
 * rights. Who waits for an answer remembers the number, so that nothing of the one is shown to the next. As the `key` of a
 * component, it rebuilds what belongs to the user.
 */
export const currentLogin = () => login.value

/** Names the login that holds on this phone, also after a reload of the app. */
export const loginTime = () => changedAt.get() ?? 0

export const storedToken = () => token.get() || undefined

function tellOtherTabs(time: typeof changedAt) {
  // Two changes never have the same time.
  known = Math.max(Date.now(), lastChange() + 1)
  time.set(known)
}

function changeLogin(change: () => void) {
  login.value += 1
  personal.forEach(removeStored)
  change()
  // Last: the other tabs then read all the rest.
  tellOtherTabs(changedAt)
}

/** What a salesman keeps when he serves another customer: an order in doubt is still to be settled before the next one. */
const lasting = ['userInfo', 'lastOrder']

/** The salesman orders for another customer from now on. His token stays, too. */
export function changeCustomer(change: () => void) {
  login.value += 1
  personal.filter((key) => !lasting.includes(key)).forEach(removeStored)
  change()
  tellOtherTabs(customerChangedAt)
}

/** Calls `changed` when another tab has changed the login or its customer. */
export function followOtherTabs(changed: () => void) {
  function check() {
    if (lastChange() === known) return
    known = lastChange()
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
