/*
 * Runs the slots in a mounted component with a fake clock and a stubbed shop, and moves the time
 * across the beginning of a sale. The calls of `loadGoods` show whether the goods start afresh
 * (true) or only change their state (false). The shop's clock can differ from the phone's.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { useSeckillSlots } from './useSeckillSlots'

const hours = (id: number, start: number, end: number) => ({
  id,
  seckill_start_time: start * 3600,
  seckill_end_time: end * 3600,
})

/** Shows sales from 12 to 14 and from 14 to 16 o'clock, on a phone whose clock is `ahead` seconds ahead of the shop's. */
async function open(time: string, ahead = 0) {
  vi.useFakeTimers({ now: new Date(`2026-03-05T${time}`) })
  onTestFinished(() => void vi.useRealTimers())
  vi.stubGlobal('fetch', () => {
    // Whole seconds, as the shop sends them, read anew for each request.
    const timestamp = Math.floor(Date.now() / 1000) - ahead
    return Promise.resolve(
      Response.json({ code: 0, timestamp, data: { list: [hours(4, 12, 14), hours(5, 14, 16)] } }),
    )
  })
  const loadGoods = vi.fn()
  let seckill: ReturnType<typeof useSeckillSlots> | undefined
  mount({
    setup() {
      seckill = useSeckillSlots({ loadGoods })
      return () => ''
    },
  })
  // Lets the first answer arrive before a test looks at the state.
  await vi.advanceTimersByTimeAsync(10)
  return {
    loadGoods,
    state: () => [seckill?.seckillId.value, seckill?.state.value],
    left: () => seckill?.left.value,
  }
}

test('customers keep their place in the goods when their sale begins, and see others when the next one does', async () => {
  const { loadGoods, state } = await open('11:59:58')
  expect(state()).toEqual([4, '即将开始'])
  expect(loadGoods.mock.calls).toEqual([[true]])

  await vi.advanceTimersByTimeAsync(4000)
  expect(state()).toEqual([4, '抢购中'])
  expect(loadGoods.mock.calls).toEqual([[true], [false]])

  // It is now 14:00:02, so the second sale has begun and takes the place of the first.
  await vi.advanceTimersByTimeAsync(2 * 3_600_000)
  expect(state()).toEqual([5, '抢购中'])
  expect(loadGoods.mock.lastCall).toEqual([true])
})

// Both phones open the screen when the shop's clock says 11:59:58.
test.each([
  ['ahead', '12:29:58', 1800],
  ['behind', '11:29:58', -1800],
])('a sale begins by the shop’s clock, even if that of the phone is %s', async (_, time, ahead) => {
  const { state, left } = await open(time, ahead)
  expect(state()).toEqual([4, '即将开始'])
  await vi.advanceTimersByTimeAsync(4000)
  expect(state()).toEqual([4, '抢购中'])
  // At 12:00:02 in the shop, 7198 seconds are left, which is 1:59:58.
  expect(left()).toMatchObject({ h: '01', i: 59 })
})
