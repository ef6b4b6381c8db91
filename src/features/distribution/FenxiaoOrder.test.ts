/*
 * Mounts an order of the referral programme, read through the contract of the order page, and
 * checks its text, its buttons and the screens that they open. The tests that navigate first
 * relaunch the order list, so that the top screen is known, and then poll the address, because the
 * next screen may open only after the click has returned.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { formatAddress, relaunch, topScreen } from '@/platform/screens'
import FenxiaoOrder from './FenxiaoOrder.vue'
import { fenxiaoOrderPage } from './orderContract'

test('each goods item of an order leads to the commission that it brings', async () => {
  // Two items with different ids show that the tapped one decides: the address must end in 32,
  // neither in 31 nor in the order's own id 7.
  const order_list = [
    { fenxiao_order_id: 31, sku_name: '板蓝根颗粒' },
    { fenxiao_order_id: 32, sku_name: '复方丹参片' },
  ]
  const [order] = readAs({ list: [{ order_id: 7, order_list }] }, fenxiaoOrderPage.data)?.list ?? []
  relaunch({ path: '/otherpages/fenxiao/order/order', query: {} })
  const page = mount(FenxiaoOrder, { order })
  const goods = [...page.querySelectorAll('button')].find(({ textContent }) => /复方丹参片/.test(textContent))
  goods?.click()
  await expect
    .poll(() => formatAddress(topScreen.value))
    .toBe('/otherpages/fenxiao/order_detail/order_detail?id=32')
})

test.each([
  [0, false],
  [1, false],
  [3, true],
  [10, true],
])('in the state %i, an order’s parcel can be followed: %s', (order_status, isSent) => {
  const [order] = readAs({ list: [{ order_id: 7, order_status }] }, fenxiaoOrderPage.data)?.list ?? []
  const page = mount(FenxiaoOrder, { order })
  const button = [...page.querySelectorAll('button')].find(({ textContent }) => /查看物流/.test(textContent))
  // The button has to be there in each of these states: without it, `disabled` would be undefined,
  // which equals neither true nor false, and the case would fail.
  expect(button?.disabled).toBe(!isSent)
})

test.each([
  ['13800000104', '13800000104 复制'],
  ['', '暂无'],
])('the phone number %j of a buyer is shown and can be copied if there is one', (mobile, text) => {
  const [order] = readAs({ list: [{ order_id: 7, mobile }] }, fenxiaoOrderPage.data)?.list ?? []
  const rows = [...mount(FenxiaoOrder, { order }).querySelectorAll('dl > div')]
  const phone = rows.find(({ textContent }) => textContent.startsWith('电话：'))
  // Whitespace is collapsed rather than removed, so that the number and the copy label stay apart
  // by one space.
  expect(phone?.querySelector('dd')?.textContent.replace(/\s+/g, ' ').trim()).toBe(text)
})

test('each goods item of an order has its own facts', () => {
  // The number goes into nearly every field, so a value taken from the wrong item shows up: item 4
  // must have 药厂4, 4g, ￥0.40 and ×4 in one run of text. Only the first level is filled in, so the
  // state has to follow its commission directly.
  const itemOf = (number: number) => ({
    fenxiao_order_id: number,
    sku_name: `药品${number}`,
    attr: { attr_factory: `药厂${number}`, attr_specs: `${number}g` },
    status_name: `状态${number}`,
    real_goods_money: `${number}.00`,
    num: number,
    one_fenxiao_id: 1,
    one_fenxiao_name: '康宁',
    one_commission: `0.${number}0`,
  })
  const [order] =
    readAs({ list: [{ order_list: [itemOf(4), itemOf(5)] }] }, fenxiaoOrderPage.data)?.list ?? []
  const text = mount(FenxiaoOrder, { order }).textContent.replace(/\s+/g, '')
  for (const number of [4, 5]) {
    expect(text).toContain(
      `药品${number}生产厂家：药厂${number}规格：${number}g一级-康宁-￥0.${number}0状态：状态${number}￥${number}.00×${number}`,
    )
  }
})

test('the parcel of an order that is on its way can be followed until it counts as received', async () => {
  // 5 × 86,400 + 60 = 432,060 seconds, which is five days and one minute. The spare minute keeps
  // the countdown at 05 days even if a few seconds pass before the text is read.
  const sent = { order_id: 7, order_no: 'DD7', order_status: 3, auto_delivery_time: 5 * 86_400 + 60 }
  const [order] = readAs({ list: [sent] }, fenxiaoOrderPage.data)?.list ?? []
  relaunch({ path: '/otherpages/fenxiao/order/order', query: {} })
  const page = mount(FenxiaoOrder, { order })
  expect(page.textContent.replace(/\s+/g, '')).toContain('订单自动收货倒计时：05天')
  const button = [...page.querySelectorAll('button')].find(({ textContent }) => /查看物流/.test(textContent))
  button?.click()
  await expect
    .poll(() => formatAddress(topScreen.value))
    .toBe('/otherpages/order/logistics/logistics?order_id=7')
})
