import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import EggSmash from './EggSmash.vue'

test('an egg cracks and breaks within a few seconds, and then shows what was in it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const done = vi.fn()
  const page = mount(EggSmash, { onDone: done })
  const looks = [page.innerHTML]
  for (const pause of [1500, 1600]) {
    await vi.advanceTimersByTimeAsync(pause)
    looks.push(page.innerHTML)
  }
  expect(new Set(looks).size).toBe(3)
  expect(done).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(900)
  expect(done).toHaveBeenCalledOnce()
})
