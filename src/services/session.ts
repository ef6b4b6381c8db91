import { ref } from 'vue'
import { onForeground } from '@/platform/foreground'
import { isMonthOld, stored } from '@/platform/storage'
import { removePersonal, type Ending } from './personal'
import { token } from './token'

/** 1 after a forced logout. */
const loginLock = stored('loginLock', 0)

const login = ref(0)
const customer = ref(0)

/** When a login last began or ended on this phone, and when its user last got another customer, in whichever tab. */
const changedAt = stored('loginChangedAt', 0)
const customerChangedAt = stored('customerChangedAt', 0)
const lastChanges = () => ({ login: changedAt.get() ?? 0, customer: customerChangedAt.get() ?? 0 })
let known = lastChanges()

/**
 * A number that changes with the login, and with the customer whom a salesman serves. Only compare it: if it has changed when an
 * answer arrives, the answer is for somebody else. As the `key` of a component, it rebuilds what belongs to the user.
 */
export const currentCustomer = () => login.value + customer.value

/** A number that changes only with the login, for what a salesman keeps when the customer changes. Only compare it. */
export const currentLogin = () => login.value

/** Names the login that holds on this phone, also after a reload of the app. */
export const loginTime = () => changedAt.get() ?? 0

/** Whose the last logins on this phone were, by the times when they began. */
const logins = stored('logins', [{ time: 0, member_id: 0 }])
const memberIn = (login: number) => logins.get()?.find(({ time }) => time === login)?.member_id ?? 0

/** The shop has told whose the login is. */
export function nameMember(member_id: number) {
  const present = { time: loginTime(), member_id }
  const others = (logins.get() ?? []).filter(({ time }) => time !== present.time)
  // What was left open in a login is forgotten a month after the next one began.
  const isNeeded = (index: number) => !isMonthOld(others[index + 1] ?? present)
  logins.set([...others.filter((_, index) => index >= others.length - 30 || isNeeded(index)), present])
}

/** After a login the shop has to tell whose it is. */
export const isMemberKnown = () => !isLoggedIn() || memberIn(loginTime()) !== 0

/**
 * Whether what was begun in a login, as named by `loginTime`, belongs to the user: he may have logged in anew since, and
 * others in between.
 */
export const isOwnLogin = (login: number) =>
  login === loginTime() || (memberIn(login) !== 0 && memberIn(login) === memberIn(loginTime()))

/** Counts the changes of the token, so that what depends on it follows them. */
const tokenChanges = ref(0)

export function storedToken() {
  void tokenChanges.value
  return token.get() || undefined
}

export const isLoggedIn = () => storedToken() !== undefined

function setToken(next = '') {
  if (next) token.set(next)
  else token.remove()
  tokenChanges.value += 1
}

function tellOtherTabs(time: typeof changedAt) {
  const { login, customer } = lastChanges()
  // Two changes never have the same time.
  time.set(Math.max(Date.now(), login + 1, customer + 1))
  known = lastChanges()
}

function changeLogin(change: () => void) {
  login.value += 1
  removePersonal('login')
  change()
  // Last: the other tabs then read all the rest.
  tellOtherTabs(changedAt)
}

/** The customers of the salesmen who use this phone, and since when, in milliseconds; 0 for the first one that it knew. */
const served = stored('servedCustomers', [{ username: '', nickname: '', login: 0, since: 0 }])
const ownServed = () => served.get()?.find(({ login }) => isOwnLogin(login))

/** In place of a time, until the shop has told who the user is. */
const unknown = -1

/** Names the customer whom a salesman serves, in the same way as `loginTime`. */
export const customerTime = () => (isMemberKnown() ? (ownServed()?.since ?? 0) : unknown)

/** Whether he hasn't got another customer since, as far as that is known. */
export const isSameCustomer = (time: number) =>
  time === customerTime() || [time, customerTime()].includes(unknown)

function serve({ username, nickname }: { username: string; nickname: string }, since: number) {
  const others = served.get()?.filter(({ login }) => !isOwnLogin(login)) ?? []
  served.set([{ username, nickname, login: loginTime(), since }, ...others.slice(0, 9)])
}

/**
 * The customer whom a salesman orders for, without any name for none; absent until the shop has told. His next login knows
 * the last one, so that he hears when there is another by then.
 */
export const servedCustomer = {
  get: ownServed,
  set: (customer: { username: string; nickname: string }) => serve(customer, ownServed()?.since ?? 0),
}

/**
 * What tells a salesman's customer apart; empty for none. Customers without an account name go by their own, which may be the account
 * name of a different customer.
 */
export const customerKey = ({ username, nickname }: { username: string; nickname: string }) =>
  username ? `@${username}` : nickname

/** What a salesman's customer is called; empty for none. */
export function customerName({ username, nickname }: { username: string; nickname: string }) {
  const name = nickname || username
  return name && `“${name}”`
}

/** The salesman orders for this customer from now on. His token stays. */
export function changeCustomer({ username, nickname }: { username: string; nickname: string }) {
  customer.value += 1
  removePersonal('customer')
  serve({ username, nickname }, Date.now())
  tellOtherTabs(customerChangedAt)
}

let told: (ending: Ending) => void = () => undefined

/**
 * Whether another tab has changed the login or its customer since this one last knew. The event that tells of it may still be
 * on the way, or was missed by a tab that was asleep.
 */
export function syncWithOtherTabs() {
  const now = lastChanges()
  const ending =
    now.login !== known.login ? 'login' : now.customer !== known.customer ? 'customer' : undefined
  if (!ending) return false
  known = now
  if (ending === 'login') login.value += 1
  else customer.value += 1
  tokenChanges.value += 1
  told(ending)
  return true
}

/** Calls `changed` when another tab has changed the login or its customer. */
export function followOtherTabs(changed: typeof told) {
  told = changed
  window.addEventListener('storage', () => {
    tokenChanges.value += 1
    syncWithOtherTabs()
  })
  onForeground(() => void syncWithOtherTabs())
}

/** Logs the user in on this phone, also in the place of another one. */
export const beginLogin = (newToken: string) =>
  changeLogin(() => {
    setToken(newToken)
    loginLock.remove()
  })

/** After a logout, or when the shop has ended the login. */
export const endLogin = () =>
  changeLogin(() => {
    setToken()
    loginLock.set(1)
  })

export const renewToken = setToken

/** The shop doesn't know the login any more. */
export const dropLogin = () => changeLogin(setToken)
