/*
 * Mounts a form that asks before it is left, sets or clears what would be lost, and answers the
 * question through the list of open modals. The current screen, the modals and the set of guarded
 * entries are shared, so each test starts on "/form" and closes its form at the end.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { modals } from '@/platform/dialogs/dialogs'
import { handleBack, relaunch, topScreen } from '@/platform/screens'
import { hasEntries, useCloseQuestion, useLeaveQuestion } from './useLeaveQuestion'

beforeEach(() => relaunch({ path: '/form', query: {} }))

/** A form in which the user would lose this. */
function open<Result>(use: (question: () => string | undefined) => Result) {
  // A test may close the form itself before the cleanup does, and an app should be unmounted only
  // once.
  let isOpen = true
  const close = () => {
    if (isOpen) app.unmount()
    isOpen = false
  }
  const form: { loss?: string; result?: Result; close: () => void } = { close }
  const app = createApp({
    setup() {
      // Read anew at each question, so a test can change `loss` after mounting.
      form.result = use(() => form.loss)
      return () => ''
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(close)
  return form
}

const answer = async (leaves: boolean) => {
  modals[0]?.answer(leaves)
  // Leaving goes on only after the awaited answer, so the test gives it a turn.
  await nextTick()
}

test.each([
  ['the back key', handleBack],
  ['the screen’s own button', undefined],
])('a user who leaves a form by %s is asked first, but only if something would be lost', async (_, key) => {
  const form = open(useLeaveQuestion)
  // Without a key, this is the function that `useLeaveQuestion` returned for the button.
  const leave = () => (key ?? form.result)?.()
  form.loss = '照片尚未保存'
  expect(hasEntries()).toBe(true)
  // Refusing first shows that the question comes again at the next try.
  for (const leaves of [false, true]) {
    leave()
    expect(modals).toMatchObject([{ content: '照片尚未保存' }])
    expect(topScreen.value.path).toBe('/form')
    await answer(leaves)
    expect(topScreen.value.path === '/form').toBe(!leaves)
  }

  relaunch({ path: '/form', query: {} })
  form.loss = undefined
  leave()
  expect([modals.length, hasEntries()]).toEqual([0, false])
  // The browser itself follows the back key then.
  expect(topScreen.value.path === '/form').toBe(Boolean(key))
})

test('once a form is closed, its entries keep nobody from anything', () => {
  const form = open(useLeaveQuestion)
  form.loss = '照片尚未保存'
  expect(hasEntries()).toBe(true)
  form.close()
  // `loss` is still set. Unmounting has ended the scope and so removed the function from the set.
  expect(hasEntries()).toBe(false)
})

test('a popup with entries only closes after the user has agreed', async () => {
  const close = vi.fn()
  const form = open((question) => useCloseQuestion(question, close))
  form.loss = '照片尚未保存'
  // Not awaited: it resolves only after the answer below.
  void form.result?.()
  await answer(false)
  expect(close).not.toHaveBeenCalled()
  void form.result?.()
  await answer(true)
  expect(close).toHaveBeenCalledOnce()
  form.loss = undefined
  // With nothing to lose there is no question, so this can be awaited and closes at once.
  await form.result?.()
  expect(close).toHaveBeenCalledTimes(2)
})
