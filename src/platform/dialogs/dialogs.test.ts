/*
 * Checks the single notice that toasts and loading share, and the questions of showModal, under a
 * fake clock. Tests read `notice` for what the user sees and call handleBack to learn whether
 * something holds the back key. As this state outlives a test, each one has to end with nothing
 * left open.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { handleBack, relaunch } from '@/platform/screens'
import {
  dismissModals,
  followScreens,
  hideLoading,
  notice,
  showLoading,
  showModal,
  showToast,
  untilToastEnds,
  whileCovered,
  whileWaiting,
} from './dialogs'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  // Pending timers have to run before real time returns, or a toast would stay in the shared
  // notice for the next test.
  vi.runAllTimers()
  vi.useRealTimers()
})

/** What the user reads, if anything. */
const shown = () => (notice.shown ? notice.title : undefined)

test('each toast can be read for its whole time, even after an earlier one, or after loading has ended', () => {
  showToast({ title: 'first' })
  vi.advanceTimersByTime(1400)
  showToast({ title: 'second' })
  vi.advanceTimersByTime(1400)
  // 2800 ms after the first toast but only 1400 after the second. A timer left from the first
  // would have closed the second by now.
  expect(shown()).toBe('second')
  vi.advanceTimersByTime(200)
  expect(shown()).toBeUndefined()

  showLoading({ title: 'loading' })
  vi.advanceTimersByTime(60_000)
  expect(shown()).toBe('loading')
  showToast({ title: 'done' })
  // Ending the loading must not close the toast that has already replaced it.
  hideLoading()
  expect(shown()).toBe('done')
})

test.each([
  ['the result must be seen', whileCovered, true],
  ['the user may leave', whileWaiting, false],
])(
  'while something runs and %s, the screen is covered, and the back key is held: %s',
  async (_, cover, isHeld) => {
    // Does nothing until `cover` runs its task, which puts the promise's resolve here. If the task
    // didn't start before end() is called, `running` would never settle.
    let end = () => {}
    const running = cover('loading', () => new Promise<void>((resolve) => (end = resolve)))
    expect([shown(), Boolean(notice.mask)]).toEqual(['loading', true])
    expect(handleBack()).toBe(isHeld)
    end()
    await running
    expect([shown(), handleBack()]).toEqual([undefined, false])

    // A toast shown by the task itself has to outlast the cover.
    await cover('loading', async () => showToast({ title: 'refused' }))
    expect(shown()).toBe('refused')
  },
)

test('the back key answers a question with no, and so does what dismisses all questions', async () => {
  const [first, second] = [showModal({ content: 'first' }), showModal({ content: 'second' })]
  // Both questions are open, and one press answers just the later one; the first waits for
  // dismissModals.
  expect(handleBack()).toBe(true)
  expect(await second).toBe(false)
  dismissModals()
  expect(await first).toBe(false)
  expect(handleBack()).toBe(false)
})

test('a new screen isn’t covered by what the one before was loading, and its last toast can be read', () => {
  onTestFinished(followScreens())
  showLoading({ title: 'loading', mask: true })
  relaunch({ path: '/a', query: {} })
  expect(shown()).toBeUndefined()
  showToast({ title: 'done', mask: true })
  // The toast stays through the change of screen but loses its mask, so it no longer covers the
  // new screen.
  relaunch({ path: '/b', query: {} })
  expect([shown(), notice.mask]).toEqual(['done', false])
})

test('what runs while an earlier toast shows covers the screen all the same', async () => {
  showToast({ title: '已保存' })
  const running = whileWaiting('提交中', () => new Promise((resolve) => setTimeout(resolve, 100)))
  expect([shown(), notice.mask]).toEqual(['提交中', 'page'])
  await vi.advanceTimersByTimeAsync(100)
  await running
  // The earlier toast doesn't come back once the work has ended.
  expect(shown()).toBeUndefined()
})

test('a toast from a screen that the user has left can wait until the present one has ended', async () => {
  const ended = vi.fn()
  showToast({ title: '已加入购物车' })
  void untilToastEnds().then(ended)
  // 1400 ms is still within the toast's time; the 200 ms further on take it past the end.
  await vi.advanceTimersByTimeAsync(1400)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(ended).toHaveBeenCalledOnce()
})
