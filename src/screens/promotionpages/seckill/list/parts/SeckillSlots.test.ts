/*
 * Runs the list of flash sales against a faked date and canned answers, to see which state each
 * sale shows and what survives a reload. `openScreen` mounts the screen with one answer for each
 * request path, given as an object or as a function that is called when the request comes. Just
 * `Date` is faked, so polling and other timers still run in real time.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { openScreen } from '@tests/openScreen'
import SeckillSlots from './SeckillSlots.vue'

/**
 * A sale lasts two hours and its id is its starting hour: `sale(12)` runs from 43200 to 50400,
 * which is 12:00 to 14:00 in seconds of the day.
 */
const sale = (start: number) => ({
  id: start,
  seckill_start_time: start * 3600,
  seckill_end_time: (start + 2) * 3600,
})

test('the goods of each flash sale say whether they can be bought now', async () => {
  // At 12:30 the sale of 8 to 10 is over, that of 12 to 14 runs and that of 16 to 18 is still to
  // come.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:30') })
  onTestFinished(() => void vi.useRealTimers())
  const goods = { price: '15.80', seckill_price: '12.64', sale_control: { view_price: 1, is_member_by: 1 } }
  const sales = [sale(8), sale(12), sale(16)]
  const { tap, shows, sentTo, comeBack } = openScreen(SeckillSlots, '/promotionpages/seckill/list/list', {
    'seckill/lists': { list: sales },
    'seckillgoods/page': ({ seckill_time_id = '' }) => ({
      count: 1,
      page_count: 1,
      list: [{ ...goods, sku_id: Number(seckill_time_id), goods_name: `${seckill_time_id}点的药` }],
    }),
  })
  for (const [tab, name, state] of [
    ['12:00 抢购中', '12点的药', '抢'],
    ['08:00 已结束', '8点的药', '已结束'],
    ['16:00 敬请期待', '16点的药', '敬请期待'],
  ] as const) {
    await tap(tab)
    await shows(name)
    await shows(`秒杀 ￥12.64 ￥15.80 原价 ${state}`)
  }
  // A customer who comes back from the goods still sees the same sale.
  sales.push(sale(20))
  // The stub answers with this same array, so a fresh request for the sales finds the fourth one.
  // Its tab must show before the last goods request is read, or that request could be one from
  // before the return.
  comeBack()
  await shows('20:00 敬请期待')
  expect(sentTo('seckillgoods/page').at(-1)).toMatchObject({ seckill_time_id: '16' })
})

test('a customer far down in the list of a flash sale stays there when the sale begins', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T11:59:30') })
  onTestFinished(() => void vi.useRealTimers())
  const rows = Array.from({ length: 11 }, (_, index) => ({
    sku_id: index + 1,
    goods_name: `${index + 1}号药`,
    sale_control: { view_price: 1, is_member_by: 1 },
  }))
  let begins = false
  const { page, text, shows, sentTo } = openScreen(SeckillSlots, '/promotionpages/seckill/list/list', {
    'seckill/lists': () => ({
      code: 0,
      timestamp: Math.floor(Date.now() / 1000),
      data: { list: [sale(12)] },
    }),
    'seckillgoods/page': ({ page: number }) => {
      // Ten rows fill the first page, so the eleventh appears only after a second request. The
      // page number arrives as a string.
      const list = number === '1' ? rows.slice(0, 10) : rows.slice(10)
      // The second page takes its time.
      return begins && number === '2' ? new Promise<object>(() => undefined) : { list }
    },
  })
  await shows('11号药')
  begins = true
  vi.setSystemTime(new Date('2026-03-05T12:00:01'))
  const asked = () => sentTo('seckillgoods/page').filter(({ page: number }) => number === '2')
  // One request for the second page belongs to the first load; a second one proves that the start
  // of the sale made the list load again.
  await expect.poll(() => asked().length).toBeGreaterThan(1)
  expect(text()).toContain('12:00抢购中')
  // The repeated second page never arrives, so eleven rows mean that the old ones stay in place
  // while the new ones load.
  expect(page.querySelectorAll('article')).toHaveLength(11)
})
