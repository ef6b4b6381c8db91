/*
 * Checks when `openPopup` shows a popup, drops the request or closes what is open. The top screen
 * and the current customer decide on that, so each test begins with a fresh login on `/first`. The
 * popup stack is shared by all tests, and a closed popup leaves it only after a delay, which is
 * why some steps wait.
 */
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { notice } from '@/platform/dialogs/dialogs'
import { relaunch } from '@/platform/screens'
import { lostText } from '@/services/request'
import { beginLogin, changeCustomer, endLogin } from '@/services/session'
import { openPopups } from '@tests/openPopups'
import { isPopupOpen, openPopup, popupStack } from './openPopup'
import TextSheet from './text-sheet.vue'

/**
 * `openPopup` takes a function for code that has yet to load, and anything else for the component
 * itself. `load` goes the first way, a bare `TextSheet` the second.
 */
const load = () => Promise.resolve({ default: TextSheet })
const saying = (text: string) => ({ label: '说明', text })
/**
 * Five milliseconds let the pending promises run, and stay far below the 0.2 seconds after which
 * the loading cover would come.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 5))

/** The popups that the user sees. One that was closed stays a little longer, while it moves out. */
const texts = () => openPopups().map(({ props }) => props)

// Popups of earlier tests close now, and are removed a moment later.
beforeAll(async () => {
  relaunch({ path: '/', query: {} })
  // 400 milliseconds are longer than the `closingTime` of 300, after which a closed popup is taken
  // off the stack.
  await new Promise((resolve) => setTimeout(resolve, 400))
})
beforeEach(() => {
  beginLogin('salesman')
  relaunch({ path: '/first', query: {} })
})
afterEach(endLogin)

const leave = () => relaunch({ path: '/next', query: {} })
const serve = () => changeCustomer({ username: 'kangning', nickname: '康宁大药房' })

test.each<[string, () => void, unknown]>([
  ['closes with a result', () => openPopups()[0]?.close(3), 3],
  ['belongs to a screen that is left', leave, undefined],
  ['was opened for a different customer', serve, undefined],
  ['was opened in an earlier login', endLogin, undefined],
])('a popup that %s is gone', async (_, end, result) => {
  const closed = openPopup(TextSheet, saying('first'))
  // One tick is enough because a component that is handed over passes through a single `await`.
  await nextTick()
  expect(isPopupOpen.value).toBe(true)
  end()
  expect(await closed).toBe(result)
  // `isPopupOpen` goes by `show`, which turns false at once, although the popup stays on the stack
  // for another 300 milliseconds.
  expect(isPopupOpen.value).toBe(false)
})

test.each<[string, () => void, string[]]>([
  ['nothing else happens', () => undefined, ['first']],
  ['the user leaves', leave, []],
  ['a different customer is served', serve, []],
  ['the user asks for another one', () => void openPopup(load, saying('second')), ['second']],
])('while the code of a popup loads, %s, and only what is still wanted opens', async (_, change, wanted) => {
  void openPopup(load, saying('first'))
  // The change happens while `openPopup` is still waiting for the code, so it is noticed by the
  // comparison after that `await`. In the last row, the first request is dropped because it is no
  // longer the newest.
  change()
  await settled()
  expect(texts()).toEqual(wanted.map(saying))
})

test('a popup that is open doesn’t open a second time, but does as soon as it is closed', async () => {
  void openPopup(TextSheet, saying('first'))
  await settled()
  void openPopup(TextSheet, saying('first'))
  await settled()
  // The second call found the same view still showing and resolved without a popup. After `close`,
  // `show` is false, so the third call may open that view although the first popup is still on the
  // stack.
  expect(openPopups()).toHaveLength(1)
  openPopups()[0]?.close()
  void openPopup(TextSheet, saying('second'))
  await settled()
  expect(texts()).toEqual([saying('second')])
  // The first one is removed now.
  await new Promise((resolve) => setTimeout(resolve, 400))
  // The first popup was removed from in front of the second, so this also proves that the right
  // entry was taken out.
  expect(popupStack.map(({ props }) => props)).toEqual([saying('second')])
})

test('a user whose popup can’t be loaded hears of it, and can tap again', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  onTestFinished(() => void (notice.shown = false))
  // The first load fails and the next one succeeds. Any further call falls back to `load`, so the
  // number of attempts doesn't matter after that.
  const files = [() => Promise.reject(new TypeError()), load]
  const tap = () => openPopup(() => files.shift()?.() ?? load(), saying('first'))
  await tap()
  expect([notice.shown, notice.title, texts()]).toEqual([true, lostText, []])
  void tap()
  await expect.poll(texts).toEqual([saying('first')])
})
