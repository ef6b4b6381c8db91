/*
 * Moves fake time on by 100 ms, up to 5000 ms, until the egg reports that it is done. The markup
 * after each step goes into a set, so looks that repeat count once.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import EggSmash from './EggSmash.vue'

test('an egg cracks and breaks within a few seconds, and then shows what was in it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const done = vi.fn()
  const page = mount(EggSmash, { onDone: done })
  const looks = new Set([page.innerHTML])
  for (let time = 0; time < 5000 && !done.mock.calls.length; time += 100) {
    await vi.advanceTimersByTimeAsync(100)
    looks.add(page.innerHTML)
  }
  // The egg was whole, cracked and broken.
  expect(looks.size).toBe(3)
  expect(done).toHaveBeenCalledOnce()
})
