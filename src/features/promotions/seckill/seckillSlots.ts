import type { SeckillSlot } from './contract'

/** As in 08:30. */
export const transformSeckillTime = (second: number) =>
  [Math.floor(second / 3600), Math.floor(second / 60) % 60]
    .map((part) => String(part).padStart(2, '0'))
    .join(':')

/** The state of a flash sale at a second of the day. */
export function returnTimeText(
  { seckill_start_time: start, seckill_end_time: end }: SeckillSlot,
  second: number,
) {
  if (second < start) return start - second > 3600 ? '敬请期待' : '即将开始'
  return second < end ? '抢购中' : '已结束'
}

/** The index of the flash sale that runs, or else of the next one, or of the last one of the day. */
export function currentSlot(slots: readonly SeckillSlot[], second: number) {
  const running = slots.findLastIndex((slot) => returnTimeText(slot, second) === '抢购中')
  if (running >= 0) return { index: running, runs: true }
  const next = slots.findIndex(({ seckill_start_time }) => second < seckill_start_time)
  return { index: next < 0 ? slots.length - 1 : next, runs: false }
}
