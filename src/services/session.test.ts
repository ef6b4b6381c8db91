/*
 * Checks what a change of login or of a salesman's customer erases, which numbers it moves, and
 * which earlier logins still count as the user's own. The session module's counters and stored
 * times outlast a case, so the cases compare with numbers read just before a change and tidy up
 * through onTestFinished.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { personal } from './personal'
import {
  beginLogin,
  changeCustomer,
  currentCustomer,
  currentLogin,
  customerKey,
  customerTime,
  endLogin,
  followOtherTabs,
  isOwnLogin,
  isSameCustomer,
  loginTime,
  nameMember,
  servedCustomer,
  syncWithOtherTabs,
} from './session'

test('with another customer, a salesman loses what was begun for the last one, and nothing else', () => {
  onTestFinished(() => localStorage.clear())
  const order = personal('order', '')
  // The list names what erases the value: this note goes with the login only, while order, which
  // has no list, goes with the customer too.
  const ownNote = personal('ownNote', '', ['login'])
  order.set('3 boxes')
  ownNote.set('call at noon')
  const before = [currentCustomer(), currentLogin()]
  changeCustomer({ username: 'jiren', nickname: '济仁诊所' })
  expect(order.get()).toBeUndefined()
  expect(ownNote.get()).toBe('call at noon')
  expect(currentCustomer()).not.toBe(before[0])
  expect(currentLogin()).toBe(before[1])
  expect(servedCustomer.get()).toMatchObject({ username: 'jiren', nickname: '济仁诊所' })

  // The shop names the customer again, maybe with a new name. What was begun for that customer stays.
  const since = customerTime()
  // A minute passes, so that the check below would fail if set wrote the present time into since
  // instead of carrying the old one over.
  vi.spyOn(Date, 'now').mockReturnValue(since + 60_000)
  servedCustomer.set({ username: 'jiren', nickname: '济仁诊所（新）' })
  expect(isSameCustomer(since)).toBe(true)
})

test.each([
  ['the next user who logs in', () => beginLogin('next')],
  ['anybody after the logout', endLogin],
])('what a user has begun is gone for %s', (_, change) => {
  onTestFinished(endLogin)
  beginLogin('first')
  const order = personal('order', '')
  const ownNote = personal('ownNote', '', ['login'])
  order.set('3 boxes')
  ownNote.set('call at noon')
  change()
  expect([order.get(), ownNote.get()]).toEqual([undefined, undefined])
})

test.each([
  ['login', 'loginChangedAt', true],
  ['customer', 'customerChangedAt', false],
])('a new %s in another tab is followed once', (ending, key, isLogin) => {
  // An earlier test may have emptied the storage, which also counts as a change.
  syncWithOtherTabs()
  const changed = vi.fn()
  followOtherTabs(changed)
  onTestFinished(() => {
    followOtherTabs(() => undefined)
    localStorage.clear()
    syncWithOtherTabs()
  })
  const before = [currentCustomer(), currentLogin()]
  // Written past the session module, so its known still holds the old time, as after a change in
  // another tab. The first event copies the new time into known; the second finds no difference
  // and reports nothing.
  localStorage.setItem(key, '1800000000000')
  window.dispatchEvent(new Event('storage'))
  window.dispatchEvent(new Event('storage'))
  expect(changed.mock.calls).toEqual([[ending]])
  // currentCustomer is the sum of both counters, so a new login moves it as well.
  expect([currentCustomer() !== before[0], currentLogin() !== before[1]]).toEqual([true, isLogin])
})

test('an earlier login is the user’s own only once the shop has named the same member for both', () => {
  onTestFinished(() => {
    endLogin()
    localStorage.clear()
    syncWithOtherTabs()
  })
  beginLogin('first')
  const first = loginTime()
  beginLogin('second')
  // Neither login has a member yet, so memberIn gives 0 for both, and two zeros must not pass for
  // the same person.
  expect([isOwnLogin(first), isOwnLogin(loginTime())]).toEqual([false, true])
  nameMember(7)
  expect(isOwnLogin(first)).toBe(false)
  const second = loginTime()
  beginLogin('third')
  nameMember(7)
  // The second and the third login both carry member 7; the first was never named.
  expect([isOwnLogin(first), isOwnLogin(second)]).toEqual([false, true])
})

test('a customer without an account isn’t taken for the one whose account has that name', () => {
  const customers = [
    { username: 'kangning', nickname: '康宁大药房' },
    { username: '', nickname: 'kangning' },
    { username: '', nickname: '康宁大药房' },
    { username: '', nickname: '' },
  ]
  // The keys are "account kangning", "name kangning", "name 康宁大药房" and an empty text.
  expect(new Set(customers.map(customerKey)).size).toBe(4)
  expect(customerKey({ username: 'kangning', nickname: '康宁（新）' })).toBe(
    customerKey(customers[0] ?? expect.fail()),
  )
})
