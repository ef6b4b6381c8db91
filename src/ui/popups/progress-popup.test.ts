/*
 * Checks `useTransfer` together with the popup that draws its state: it opens when a transfer
 * begins, follows the progress, and closes after an answer as well as after a failure. The test
 * plays the shop by keeping the callbacks of the transfer and calling them one at a time. The
 * second test needs no popup and only looks at the abort signal.
 */
import { expect, test } from 'vitest'
import { effectScope, h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import ProgressPopup from './progress-popup.vue'
import { useTransfer } from './useTransfer'

test('a file that is sent covers the screen until the shop has answered, and says how far it is', async () => {
  let upload: ReturnType<typeof useTransfer> | undefined
  const page = mount({
    // `useTransfer` is called in `setup`, so that it belongs to a component, and its functions are
    // handed out for the test to use.
    setup() {
      const { transfer, follow, closed } = useTransfer()
      upload = { transfer, follow, closed }
      return () => h(ProgressPopup, { transfer })
    },
  })
  const shown = async () => {
    await nextTick()
    // A popup that is closing takes no more taps.
    return page.querySelector('[role=dialog][aria-hidden=false]')?.textContent ?? ''
  }
  expect(await shown()).toBe('')

  // Until the transfer has begun and put the real functions here, calling either of these fails
  // the test.
  let report = (_: number): void => expect.fail('nothing was sent')
  let answer = report
  const sent = upload?.follow(
    '上传中',
    ({ onProgress }) => {
      report = onProgress
      // The promise stays open until `answer` is called. That leaves time to see the second text,
      // which replaces the first at 100%.
      return new Promise<number>((resolve) => (answer = resolve))
    },
    '正在识别',
  )
  expect(await shown()).toBe('0%上传中')
  report(40)
  expect(await shown()).toBe('40%上传中')
  report(100)
  expect(await shown()).toBe('100%正在识别')
  answer(7)
  expect(await sent).toBe(7)
  expect(await shown()).toBe('')
  // The caller gets the error itself, and the popup must not stay open because of it.
  await expect(upload?.follow('上传中', () => Promise.reject(new Error('lost')))).rejects.toThrow('lost')
  expect(await shown()).toBe('')
  void upload?.follow('下载中', () => new Promise(() => {}))
  // The count starts at 0% again, although the transfer before the failed one had reached 100%.
  expect(await shown()).toBe('0%下载中')
})

test('an upload or download ends when its screen closes', () => {
  const scope = effectScope()
  let hasEnded = () => false
  void scope.run(useTransfer)?.follow('上传中', ({ signal }) => {
    hasEnded = () => signal.aborted
    return new Promise(() => {})
  })
  expect(hasEnded()).toBe(false)
  // Stopping the scope does what unmounting does to a component's effects.
  scope.stop()
  expect(hasEnded()).toBe(true)
})
