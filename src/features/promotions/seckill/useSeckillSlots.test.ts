import { createApp } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { useSeckillSlots } from './useSeckillSlots'

const hours = (id: number, start: number, end: number) => ({
  id,
  seckill_start_time: start * 3600,
  seckill_end_time: end * 3600,
})

test('customers keep their place in the goods when their sale begins, and see others when the next one does', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-05T11:59:58') })
  onTestFinished(() => void vi.useRealTimers())
  vi.stubGlobal('fetch', () => {
    const timestamp = Math.floor(Date.now() / 1000)
    return Promise.resolve(
      Response.json({ code: 0, timestamp, data: { list: [hours(4, 12, 14), hours(5, 14, 16)] } }),
    )
  })
  const loadGoods = vi.fn()
  let seckill: ReturnType<typeof useSeckillSlots> | undefined
  const app = createApp({
    setup() {
      seckill = useSeckillSlots({ loadGoods })
      return () => ''
    },
  })
  onTestFinished(() => app.unmount())
  app.mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(10)
  expect([seckill?.seckillId.value, seckill?.state.value]).toEqual([4, '即将开始'])
  expect(loadGoods.mock.calls).toEqual([[true]])

  await vi.advanceTimersByTimeAsync(4000)
  expect([seckill?.seckillId.value, seckill?.state.value]).toEqual([4, '抢购中'])
  expect(loadGoods.mock.calls).toEqual([[true], [false]])

  await vi.advanceTimersByTimeAsync(2 * 3_600_000)
  expect([seckill?.seckillId.value, seckill?.state.value]).toEqual([5, '抢购中'])
  expect(loadGoods.mock.lastCall).toEqual([true])
})
