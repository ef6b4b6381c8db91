/*
 * Runs DiySeckill against a faked shop that answers two requests: one for the flash sales with
 * their hours, one for the goods of a sale. The first reply also carries the present time in
 * seconds. The tests cover what the block shows for each kind of answer, where its link leads, and
 * how it differs during a sale and before one.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { topScreen } from '@/platform/screens'
import { endLogin } from '@/services/session'
import { acceptLogin } from '@tests/acceptLogin'
import { openScreen } from '@tests/openScreen'
import DiySeckill from './diy-seckill.vue'

/**
 * The hours are seconds since midnight. From 0 to 86_400 is the full day, so this sale is on
 * whenever the test runs.
 */
const allDay = { id: 1, seckill_start_time: 0, seckill_end_time: 86_400 }
const goods = { code: 0, data: { list: [{ sku_id: 1, goods_name: '枸杞子' }] } }
const none = { code: 0, data: { list: [] } }

// The case without goods needs a second sale, because a single one without goods shows nothing at
// all, as the next test expects.
test.each([
  ['goods', [allDay], goods, ['枸杞子']],
  ['goods that were refused', [allDay], { code: -1, message: '活动已暂停' }, ['活动已暂停', '重试']],
  ['goods that need a login', [allDay], { code: -10009 }, ['请先登录', '去登录']],
  ['no goods, but others later', [allDay, { ...allDay, id: 2 }], none, ['该时间段暂无商品']],
])('a flash sale with %s shows them, or says why not', async (_, list, answer, texts) => {
  const sales = { code: 0, timestamp: Date.now() / 1000, data: { list } }
  // Both requests end up here, so the address decides: goods get the answer of the case, anything
  // else the list of sales.
  vi.stubGlobal('fetch', (address: string) =>
    Promise.resolve(Response.json(address.includes('seckillgoods') ? answer : sales)),
  )
  const page = mount(DiySeckill, { value: readAs({ style: 2 }, blockSettings.Seckill) })
  for (const text of texts) await expect.poll(() => page.textContent).toContain(text)
})

test('a single flash sale leaves no trace once its goods are gone', async () => {
  const answers: Record<string, object> = {
    'seckill/lists': { code: 0, timestamp: Date.now() / 1000, data: { list: [allDay] } },
    'seckillgoods/page': goods,
  }
  const value = readAs({ style: 2 }, blockSettings.Seckill)
  const { shows, text, comeBack } = openScreen(
    () => h(DiySeckill, { value }),
    '/otherpages/diy/diy/diy',
    answers,
  )
  // The goods must have been there first, or the empty text at the end would also fit a block that
  // hasn't loaded yet.
  await shows('枸杞子')
  // The answers are changed in place while the screen is open, so the request after comeBack finds
  // no goods.
  answers['seckillgoods/page'] = none
  comeBack()
  await expect.poll(text).toBe('')
})

test.each([
  ['a member to all flash sales', true],
  ['a visitor to the login', false],
])('the link above a flash sale leads %s', async (_, isMember) => {
  const value = readAs({ style: 2 }, blockSettings.Seckill)
  const setup = () => {
    // Setup runs before the block is rendered, so the block starts out with a visitor.
    if (!isMember) endLogin()
    return () => h(DiySeckill, { value })
  }
  const { tap } = openScreen({ setup }, '/otherpages/diy/diy/diy', {
    'seckill/lists': { code: 0, timestamp: Date.now() / 1000, data: { list: [allDay] } },
    'seckillgoods/page': goods,
  })
  await tap('更多秒杀')
  // A member goes straight to the list. For a visitor the login comes first, and the path after it
  // is the index page, not the list.
  if (isMember) expect(topScreen.value.path).toBe('/promotionpages/seckill/list/list')
  else expect(await acceptLogin()).toBe('/pages/index/index/index')
})

test.each([
  ['during a flash sale, a countdown runs and the cart buttons are open', '12:00', 1],
  ['hours before the next flash sale, no countdown runs and no cart button is open', '19:00', 0],
])('%s', async (_, time, count) => {
  // Only Date is faked, because the polls need real timers to go on. A time without a zone is
  // local, as are the hours of the sales here.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`2026-03-05T${time}`) })
  onTestFinished(() => void vi.useRealTimers())
  // 12:00 lies in the first sale, from 8:00 to 14:00. At 19:00 that one is over, and the second
  // starts at 20:00.
  const list = [
    { id: 1, seckill_start_time: 8 * 3600, seckill_end_time: 14 * 3600 },
    { id: 2, seckill_start_time: 20 * 3600, seckill_end_time: 22 * 3600 },
  ]
  const value = readAs({ style: 2 }, blockSettings.Seckill)
  const { page, shows } = openScreen(() => h(DiySeckill, { value }), '/otherpages/diy/diy/diy', {
    'seckill/lists': { code: 0, timestamp: Date.now() / 1000, data: { list } },
    'seckillgoods/page': {
      list: [{ goods_name: '枸杞子', sale_control: { view_price: true, is_member_by: true } }],
    },
  })
  await shows('枸杞子')
  // One number serves both checks: 1 countdown and 1 open plus during the sale, 0 of each before
  // it. Having waited for the goods, a 0 can't come from a block that is still empty.
  expect(page.querySelectorAll('[role=timer]')).toHaveLength(count)
  expect(page.querySelectorAll('.offer-card__plus:not(.offer-card__plus--closed)')).toHaveLength(count)
})
