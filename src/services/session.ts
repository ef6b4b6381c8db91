import { ref } from 'vue'
import { onForeground } from '@/platform/foreground'
import { isMonthOld, stored } from '@/platform/storage'
import { removePersonal, type Ending } from './personal'
import { token } from './token'

/** 1 from a logout until the next login. */
const loginLock = stored('loginLock', 0)

const login = ref(0)
const customer = ref(0)

/** When a login last began or ended on this phone, and when a salesman's customer last changed, in any tab. */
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

/** Identifies the present login on this phone, even after a reload of the app. */
export const loginTime = () => changedAt.get() ?? 0

/** The members of the last logins on this phone. A login is identified by the time when it began. */
const logins = stored('logins', [{ time: 0, member_id: 0 }])
const memberIn = (login: number) => logins.get()?.find(({ time }) => time === login)?.member_id ?? 0

/** Remembers which member has logged in, once the shop has said so. */
export function nameMember(member_id: number) {
  const present = { time: loginTime(), member_id }
  const others = (logins.get() ?? []).filter(({ time }) => time !== present.time)
  // What a member leaves open is forgotten after a month. So a login is needed until a month after the next one began.
  const isNeeded = (index: number) => !isMonthOld(others[index + 1] ?? present)
  logins.set([...others.filter((_, index) => index >= others.length - 30 || isNeeded(index)), present])
}

/** False after a login until the shop has said which member it is. */
export const isMemberKnown = () => !isLoggedIn() || memberIn(loginTime()) !== 0

/**
 * Whether a login, identified by its `loginTime`, belongs to the present user. The user may have logged in again since, and
 * others in between.
 */
export const isOwnLogin = (login: number) =>
  login === loginTime() || (memberIn(login) !== 0 && memberIn(login) === memberIn(loginTime()))

/** Counts the changes of the token, which makes `storedToken` reactive. */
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
  // This comes last, because it makes the other tabs read all the rest.
  tellOtherTabs(changedAt)
}

/** The customer of each salesman who uses this phone. `since` is in milliseconds; 0 for the first customer the phone knew. */
const served = stored('servedCustomers', [{ username: '', nickname: '', login: 0, since: 0 }])
const ownServed = () => served.get()?.find(({ login }) => isOwnLogin(login))

/** In place of a time, until the shop has said who the user is. */
const unknown = -1

/** Identifies a salesman's customer by the time of the last change, as `loginTime` identifies the login. */
export const customerTime = () => (isMemberKnown() ? (ownServed()?.since ?? 0) : unknown)

/** Whether a salesman still has the customer of this `customerTime`. True if that isn't known. */
export const isSameCustomer = (time: number) =>
  time === customerTime() || [time, customerTime()].includes(unknown)

function serve({ username, nickname }: { username: string; nickname: string }, since: number) {
  const others = served.get()?.filter(({ login }) => !isOwnLogin(login)) ?? []
  served.set([{ username, nickname, login: loginTime(), since }, ...others.slice(0, 9)])
}

/**
 * The customer whom a salesman orders for: with empty names if there is none, absent until the shop has said. It is still known
 * in the salesman's next login, so that the salesman hears if the customer has changed by then.
 */
export const servedCustomer = {
  get: ownServed,
  set: (customer: { username: string; nickname: string }) => serve(customer, ownServed()?.since ?? 0),
}

/**
 * Identifies a salesman's customer; empty for none. Customers without an account name are identified by their own name, which may
 * be the account name of a different customer.
 */
export const customerKey = ({ username, nickname }: { username: string; nickname: string }) =>
  username ? `account ${username}` : nickname && `name ${nickname}`

/** What a salesman's customer is called; empty for none. */
export function customerName({ username, nickname }: { username: string; nickname: string }) {
  const name = nickname || username
  return name && `“${name}”`
}

/** The salesman orders for this customer from now on. The login token stays. */
export function changeCustomer({ username, nickname }: { username: string; nickname: string }) {
  customer.value += 1
  removePersonal('customer')
  serve({ username, nickname }, Date.now())
  tellOtherTabs(customerChangedAt)
}

let reactToOtherTab: (ending: Ending) => void = () => undefined

/**
 * Follows a change of the login or the customer in another tab, and returns whether there was one. The `storage` event may
 * still be on its way, or this tab was asleep and missed it.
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
  reactToOtherTab(ending)
  return true
}

/** Calls `changed` when another tab has changed the login or the salesman's customer. */
export function followOtherTabs(changed: typeof reactToOtherTab) {
  reactToOtherTab = changed
  window.addEventListener('storage', () => {
    tokenChanges.value += 1
    syncWithOtherTabs()
  })
  onForeground(() => void syncWithOtherTabs())
}

/** Logs a user in on this phone, in the place of any other. */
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
