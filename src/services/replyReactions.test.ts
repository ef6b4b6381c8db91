/*
 * Checks what the user sees when the shop ends a login or a salesman's customer changes: a toast,
 * a single question, and the way to the login screen and back. The tests run on fake timers, as
 * the toast and the pause between two questions both last for seconds. Where requests are sent, a
 * stubbed `fetch` answers with the code 8888, which `request` passes on to the reactions set by
 * `followReplies`.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { watch } from 'vue'
import { dismissModals, modals, notice } from '@/platform/dialogs/dialogs'
import { relaunch, topScreen } from '@/platform/screens'
import { endpoint } from './endpoint'
import { announceCustomer, followReplies } from './replyReactions'
import { reactToReplies, request } from './request'
import { beginLogin, changeCustomer, currentCustomer, endLogin, storedToken } from './session'

test.each([
  ['kangning', '康宁大药房', '客户已切换为“康宁大药房”，请核对后再操作'],
  ['kangning', '', '客户已切换为“kangning”，请核对后再操作'],
  ['', '', '未绑定客户'],
])('a salesman whose customer is now “%s” with the name “%s” reads “%s”', (username, nickname, text) => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.runAllTimers()
    vi.useRealTimers()
    endLogin()
  })
  beginLogin('a salesman')
  changeCustomer({ username, nickname })
  announceCustomer()
  // Longer than a usual toast, as it takes time to read.
  vi.advanceTimersByTime(2500)
  expect([notice.shown, notice.title]).toEqual([true, text])
})

/** The shop ends each login, and the app reacts to that. */
function endLogins() {
  vi.useFakeTimers()
  followReplies()
  onTestFinished(() => {
    // Runs the timer that sets `logoutShown` back. Left pending, it would keep later tests from
    // seeing a question.
    vi.runAllTimers()
    vi.useRealTimers()
    reactToReplies({ loginEnded: () => undefined, shopClosed: () => false })
    endLogin()
    relaunch({ path: '/', query: {} })
  })
  vi.stubGlobal('fetch', async () => Response.json({ code: 8888, message: '' }))
}

test('each time a login ends, the user reads it once, and is led to the login and back', async () => {
  endLogins()
  for (const path of ['/pages/order/list/list', '/otherpages/member/balance/balance']) {
    beginLogin('a customer')
    relaunch({ path, query: {} })
    await Promise.all([1, 2].map(() => request(endpoint('/api/member/info'))))
    expect(modals.map(({ content }) => content)).toEqual(['登录已失效，请重新登录'])
    modals[0]?.answer(true)
    // More than the five seconds for which `askToLogIn` stays silent, so the second round of the
    // loop gets its own question.
    await vi.advanceTimersByTimeAsync(6000)
    expect(modals).toHaveLength(0)
    expect(topScreen.value).toMatchObject({
      path: '/otherpages/login/login/login',
      query: { back: encodeURIComponent(path) },
    })
  }
})

test('a user who reads that the login has ended, and logs in again in another tab, stays logged in', async () => {
  endLogins()
  // As `followLogins` does, which can't be stopped.
  onTestFinished(watch(currentCustomer, dismissModals, { flush: 'sync' }))
  beginLogin('old')
  relaunch({ path: '/pages/order/list/list', query: {} })
  await request(endpoint('/api/member/info'))
  expect(modals).toHaveLength(1)
  // The watcher dismisses the question during this call, so `askToLogIn` returns before
  // `endLogin`, which would remove the new token.
  beginLogin('new')
  await vi.advanceTimersByTimeAsync(6000)
  expect([modals.length, storedToken(), topScreen.value.path]).toEqual([0, 'new', '/pages/order/list/list'])
})
