/*
 * Runs `useSeckill` in a small Vue app against a fake clock and a fake shop, and checks which sale
 * is current, what time is left and what a tap on goods says. Each test sets the shared variables
 * `slots`, `ahead` and `delay` first and then calls `openAt`, as the stubbed `fetch` reads them
 * when a request is made. From there the tests move the clock by hand, and `beforeEach` puts the
 * variables back.
 */
import { createApp } from 'vue'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { blockSettings } from '@/features/layouts/settings'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { topScreen } from '@/platform/screens'
import { noGoods } from '@/features/goods/contract'
import { useSeckill } from './useSeckill'

/**
 * Sale times are seconds since midnight, so 8 becomes 28800 and an end at 24 is 86400.
 */
const hours = (id: number, start: number, end: number) => ({
  id,
  seckill_start_time: start * 3600,
  seckill_end_time: end * 3600,
})
const withPause = [hours(1, 8, 9), hours(2, 12, 14)]
let slots = withPause

/** How far the phone's clock is ahead of the shop's, in seconds. */
let ahead = 0

/** How long the shop's answer about the sales takes, in milliseconds. */
let delay = 0

/** The sale whose goods don't come before `arrive` is called. */
let lateId = ''
let arrive: () => void

/** How many goods the shop was last asked for. */
let pageSize: string | null

/**
 * The shop's time is the phone's less `ahead`: with 30, a reply made at 12:00:10 says 11:59:40.
 */
const answer = (data: object) =>
  new Response(JSON.stringify({ code: 0, data, timestamp: Math.floor(Date.now() / 1000) - ahead }))
const goodsOf = (id: string) => answer({ list: [{ sku_id: Number(id) }] })

beforeEach(() => {
  vi.useFakeTimers()
  lateId = ''
  ahead = 0
  delay = 0
  slots = withPause
  vi.stubGlobal('fetch', (address: string, { body }: { body?: string }) => {
    const asked = new URLSearchParams(body)
    const id = asked.get('seckill_time_id')
    if (id) pageSize = asked.get('page_size')
    if (!address.includes('seckillgoods') || !id) {
      // The reply is made before the wait, so its timestamp is the moment of asking and is already
      // `delay` old when it arrives.
      const reply = answer({ list: slots })
      return new Promise((resolve) => setTimeout(() => resolve(reply), delay))
    }
    if (id !== lateId) return Promise.resolve(goodsOf(id))
    return new Promise((resolve) => {
      // Holds the reply back, so that a test can let it arrive after a later request has been
      // answered.
      arrive = () => resolve(goodsOf(id))
    })
  })
})
afterEach(() => vi.useRealTimers())

async function openAt(time: string, settings = {}) {
  // Without a zone the time is local, so the hours of `hours` hold wherever the tests run.
  vi.setSystemTime(`2026-03-05T${time}`)
  let seckill: ReturnType<typeof useSeckill> | undefined
  const setup = () => {
    seckill = useSeckill(() => readAs({ style: 2, ...settings }, blockSettings.Seckill))
    return () => ''
  }
  const app = createApp({ setup })
  // Otherwise it would go on asking the shop during other tests.
  onTestFinished(() => app.unmount())
  app.mount(document.createElement('div'))
  // The sales come through a timer even when `delay` is 0, so the clock must move before anything
  // is there.
  await vi.advanceTimersByTimeAsync(10)
  if (!seckill) throw new Error('not set up')
  return seckill
}

test('a sale that ends makes room for the next one two seconds later', async () => {
  const { seckillIndex, isNow, left, toDetail } = await openAt('08:59:58')
  // Sale 1 ends at 09:00:00, two seconds from now.
  expect([seckillIndex.value, isNow.value, left.value.s]).toEqual([0, true, '02'])
  await vi.advanceTimersByTimeAsync(3000)
  expect([isNow.value, left.value.s]).toEqual([true, '00'])
  // It is now 09:00:03. The current sale has moved on to index 1 while the chosen one is still 0,
  // hence the message that the chosen sale has ended.
  await vi.advanceTimersByTimeAsync(2000)
  expect(isNow.value).toBe(false)
  toDetail(noGoods)
  expect(notice.title).toBe('秒杀活动已结束！')
  seckillIndex.value = 1
  toDetail(noGoods)
  expect(notice.title).toBe('活动还未开始，敬请期待')
})

test('the goods of an earlier sale can’t be opened while a later one is on', async () => {
  const { seckillIndex, toDetail } = await openAt('12:30:00')
  expect(seckillIndex.value).toBe(1)
  // `isNow` tells of the current sale and not of the chosen one, so it stays true here and picks
  // the other wording for an ended sale.
  seckillIndex.value = 0
  toDetail(noGoods)
  expect(notice.title).toBe('限时秒杀活动已结束')
})

test('a sale that follows at once is on without a new visit', async () => {
  slots = [hours(1, 8, 9), hours(2, 9, 10)]
  const { seckillIndex, isNow, left, tabs } = await openAt('08:59:58')
  await vi.advanceTimersByTimeAsync(4000)
  // At 09:00:02 the second sale has 59 minutes and 58 seconds left.
  expect([seckillIndex.value, isNow.value, left.value.i]).toEqual([1, true, 59])
  expect(tabs.value.map(({ desc }) => desc)).toEqual(['已结束', '抢购中'])
})

test('on a phone whose clock is ahead, a sale begins when the shop begins it', async () => {
  slots = [hours(1, 8, 12), hours(2, 12, 14)]
  ahead = 30
  const { seckillIndex, isNow, state } = await openAt('12:00:10')
  expect([seckillIndex.value, isNow.value, state.value]).toEqual([0, true, '抢购中'])
  // The shop's clock goes from 11:59:40 to 12:00:01.
  await vi.advanceTimersByTimeAsync(21_000)
  expect([seckillIndex.value, isNow.value, state.value]).toEqual([1, true, '抢购中'])
})

test.each([
  ['the first', 8000, 0],
  ['a later', 0, 8000],
])('a sale begins in time although %s answer was slow', async (_, firstDelay, laterDelay) => {
  slots = [hours(1, 8, 12), hours(2, 12, 14)]
  ahead = 30
  delay = firstDelay
  const { seckillIndex } = await openAt('12:00:20')
  await vi.advanceTimersByTimeAsync(firstDelay)
  delay = laterDelay
  // Counts as a new visit, which asks for the sales again, this time with `laterDelay`.
  document.dispatchEvent(new Event('visibilitychange'))
  // Both rows get to 11:59:59 by the shop's clock, having started at 11:59:50. If the eight
  // seconds on the way weren't allowed for, the shop's time would seem to be 11:59:51 and the sale
  // would begin late.
  await vi.advanceTimersByTimeAsync(9000 - firstDelay)
  expect(seckillIndex.value).toBe(0)
  await vi.advanceTimersByTimeAsync(2000)
  expect(seckillIndex.value).toBe(1)
})

const night = [hours(1, 0, 4), hours(2, 20, 24)]
test.each([
  ['the sales begin again', night, 0, 3],
  ['the sales begin again on a phone that runs ahead', night, 3, 3],
  ['a sale that is on all day goes on', [hours(1, 0, 24)], 0, 23],
])('after midnight %s', async (_, list, seconds, hour) => {
  slots = list
  ahead = seconds
  const { seckillIndex, isNow, left } = await openAt('23:59:58')
  seckillIndex.value = list.length - 1
  // The shop's clock is at 00:00:02 afterwards in each row. With 3 seconds ahead it starts at
  // 23:59:55 and moves by 7. A sale until 4 then has 3:59:58 left, and one until 24 has 23:59:58.
  await vi.advanceTimersByTimeAsync(4000 + ahead * 1000)
  expect([seckillIndex.value, isNow.value, Number(left.value.h)]).toEqual([0, true, hour])
})

test.each([
  ['begins with the current sale on a tab', true, 0],
  ['keeps the chosen sale on other screens', false, 1],
])('the next visit %s', async (_, tab, index) => {
  const screen = topScreen.value
  const { window } = screen
  // `useSeckill` reads `window.tab` once, during set-up, so this must come before `openAt`. The
  // screen is shared with the other tests and gets its own window back.
  Object.assign(screen, { window: { tab } })
  onTestFinished(() => void Object.assign(screen, { window }))
  const { seckillIndex } = await openAt('08:30:00')
  seckillIndex.value = 1
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.advanceTimersByTimeAsync(10)
  expect(seckillIndex.value).toBe(index)
})

test("a late answer doesn't show another sale's goods", async () => {
  const { seckillIndex, goods } = await openAt('08:30:00')
  const shown = () => goods.data?.list.map(({ sku_id }) => sku_id)
  expect(shown()).toEqual([1])
  lateId = '2'
  seckillIndex.value = 1
  // Nothing is awaited since the choice, so the goods of sale 1 must go in the same step.
  expect(shown()).toBeUndefined()
  // Lets the request for sale 2 go out, which sets `arrive`.
  await vi.advanceTimersByTimeAsync(10)
  seckillIndex.value = 0
  await vi.advanceTimersByTimeAsync(10)
  arrive()
  await vi.advanceTimersByTimeAsync(10)
  expect(shown()).toEqual([1])
})

// Styles 1 and 3 have fixed sizes, 10 and 9, whatever `goodsCount` says. Style 2 has none and
// takes the 4 from the settings.
test.each([
  ['a row', 1, '10'],
  ['lines', 2, '4'],
  ['columns', 3, '9'],
])('a sale whose goods are in %s has as many as fit', async (_, style, size) => {
  await openAt('08:30:00', { style, goodsCount: 4 })
  expect(pageSize).toBe(size)
})
