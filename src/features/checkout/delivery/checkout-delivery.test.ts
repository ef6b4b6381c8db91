/*
 * Mounts the delivery part of a checkout in a DOM and checks what it shows and which choices it
 * reports. `show` turns a raw answer into a proposal, mounts the component and returns its text,
 * picture and pressed buttons, as they are right after mounting. What changes later has to be read
 * from `page` or from the calls of `choose`. Mounting and taps share the remembered
 * `lastDelivery`, which `show` removes when a test ends.
 */
import { createApp } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { readAs } from '@/platform/json'
import { noChoices } from '../choices'
import { ordinaryOrder, type OrderCreateData } from '../contract'
import CheckoutDelivery from './checkout-delivery.vue'
import { lastDelivery } from './delivery'
import { deliveryHours } from './deliveryHours'

const stores = [
  { store_id: 1, store_name: '城北店', open_date: '08:30-20:00', full_address: '甲市', address: '一路 1 号' },
  { store_id: 2, store_name: '滨江店', full_address: '乙市', address: '二路 2 号', store_image: 'b.png' },
]
const ways = [
  { name: 'express', title: '快递配送' },
  { name: 'local', title: '同城配送' },
  { name: 'store', title: '门店自提', store_list: stores },
]
const member_address = {
  name: '王敏',
  mobile: '13800000101',
  full_address: '甲省-甲市',
  address: '三路 3 号',
}

const anyTime = { time_is_open: true, time_type: 0, time_week: [], start_time: 0, end_time: 0 }

/** How an order is delivered, as the checkout shows it. */
function show(
  delivery: OrderCreateData['delivery'],
  changes: object = {},
  express_type = ways,
  buyer_ask_delivery_time?: string,
  hours = deliveryHours(anyTime, 0),
) {
  // `changes` come last and so replace any field here, even with `undefined`, which is how a test
  // takes the address away.
  const sent = { pay_money: '88.50', member_address, shop_goods_list: { express_type }, ...changes }
  const choose = vi.fn<(changes: Partial<OrderCreateData>) => void>()
  const page = document.createElement('div')
  const app = createApp(CheckoutDelivery, {
    proposal: readAs(sent, ordinaryOrder.payment.data),
    choices: { ...noChoices, delivery, buyer_ask_delivery_time },
    hours,
    mobile: '13900000102',
    onChoose: choose,
  })
  app.mount(page)
  // Runs after a failed test too. Otherwise a way tapped in one test would still be remembered in
  // the next.
  onTestFinished(() => {
    app.unmount()
    lastDelivery.remove()
  })
  const buttons = [...page.querySelectorAll('button')]
  return {
    page,
    choose,
    text: page.textContent.replace(/\s+/g, ''),
    picture: page.querySelector('img')?.src.split('/').at(-1),
    chosen: buttons
      .filter((button) => button.getAttribute('aria-pressed') === 'true')
      .map(({ textContent }) => textContent.trim()),
    // Compares the whole trimmed text. If no button has it, nothing is tapped, and the test fails
    // later at its check of `choose`.
    tap: (name: string) => buttons.find(({ textContent }) => textContent.trim() === name)?.click(),
  }
}

// `place` has to appear without white space, and `others` is a pattern that mustn't match. The
// first pickup row forbids 时间全天 instead of 时间, because the store's own 营业时间 contains the shorter
// word. In the second one, 地址 right after the name proves that the label for the hours is left
// out.
test.each([
  ['express', { delivery_type: 'express' }, '快递配送', '王敏13800000101甲省-甲市三路3号', /时间|预留手机/],
  [
    'the shop itself',
    { delivery_type: 'local' },
    '同城配送',
    '王敏13800000101甲省-甲市三路3号配送时间全天送达时间',
    /预留手机/,
  ],
  [
    'pickup',
    { delivery_type: 'store', store_id: 1 },
    '门店自提',
    '城北店营业时间：08:30-20:00地址：甲市一路1号',
    /王敏|滨江店|时间全天/,
  ],
  [
    'pickup at a store without hours',
    { delivery_type: 'store', store_id: 2 },
    '门店自提',
    '滨江店地址：乙市二路2号',
    /王敏|城北店/,
  ],
])('a delivery by %s shows where the goods go, and nothing else', (_, delivery, way, place, others) => {
  const { text, chosen } = show(delivery)
  expect(text).toContain(place)
  expect(text).not.toMatch(others)
  expect(chosen).toEqual([way])
})

test('a customer who changes to pickup gets a store, and the next order begins the same way', () => {
  const { choose, tap } = show({ delivery_type: 'express', store_id: 0 })
  tap('门店自提')
  // `store_id` 0 counts as no store, so the change takes the first one in the list, 1.
  const delivery = { store_id: 1, delivery_type: 'store', delivery_type_name: '门店自提' }
  expect(choose).toHaveBeenCalledExactlyOnceWith({ delivery })
  expect(lastDelivery.get()).toEqual({ name: 'store', title: '门店自提' })
})

test('a customer who changes to pickup again keeps the chosen store', () => {
  const { choose, tap } = show({ delivery_type: 'express', store_id: 2 })
  tap('门店自提')
  // Extra fields such as the title are ignored here, but the length of the list still counts:
  // there must be exactly one call.
  expect(choose.mock.calls).toMatchObject([[{ delivery: { store_id: 2, delivery_type: 'store' } }]])
})

test('a checkout without an address asks for one, and a promotion with one way of delivery offers no choice', () => {
  const { text } = show({ delivery_type: 'express' }, { member_address: undefined }, ways.slice(0, 1))
  // The whole text is compared, so the title of the only way would make this fail.
  expect(text).toBe('请设置收货地址')
})

test('a store shows its own picture', () => {
  expect(show({ delivery_type: 'store', store_id: 2 }).picture).toBe('b.png')
  // `undefined` means that there is no `img` at all; one without a source would give an empty
  // string.
  expect(show({ delivery_type: 'store', store_id: 1 }).picture).toBeUndefined()
})

test('the time that the customer has asked for is shown', () => {
  expect(show({ delivery_type: 'local' }, {}, ways, '23:59').text).toContain('送达时间23:59')
})

test('a customer can only ask for a time that is still to come', async () => {
  // Noon instead of the present time, so that the hours left don't depend on when the test runs.
  const noon = new Date().setHours(12, 0, 0, 0) / 1000
  const day = { ...anyTime, time_type: 1, start_time: 9 * 3600, end_time: 18 * 3600 }
  const { page, choose } = show({ delivery_type: 'local' }, {}, ways, undefined, deliveryHours(day, noon))
  page.querySelector<HTMLElement>('[aria-haspopup=dialog]')?.click()
  const hours = () =>
    [...(page.querySelector('.van-picker-column')?.querySelectorAll('li') ?? [])].map(
      ({ textContent }) => textContent,
    )
  // The shop delivers from 9 to 18, but at noon the hours 9 to 11 are over, so the column begins
  // with 12.
  await expect.poll(hours).toEqual(['12', '13', '14', '15', '16', '17', '18'])
  // Index 3 of 12, 13, 14, 15 is the hour 15, which the reported time has to start with.
  page.querySelectorAll<HTMLElement>('.van-picker-column li')[3]?.click()
  const confirm = [...page.querySelectorAll('button')].find(
    ({ textContent }) => textContent.trim() === '确定',
  )
  confirm?.click()
  // The test picks no minute, so it accepts any two digits there.
  const buyer_ask_delivery_time = expect.stringMatching(/^15:\d\d$/)
  await expect.poll(() => choose.mock.calls).toEqual([[{ buyer_ask_delivery_time }]])
})
