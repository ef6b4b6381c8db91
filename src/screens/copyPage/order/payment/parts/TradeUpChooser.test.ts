/*
 * Mounts the goods that can be added to a line and checks which are offered, how they look and
 * what a tap reports. show sets the number of pieces and what is already ticked, and returns the
 * button texts with a function to tap one. The ticked goods are a prop that the mock doesn't feed
 * back, so each show stands for one tap from a known state.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { ordinaryOrder } from '@/features/checkout/contract'
import type { TickedGoods } from '@/features/checkout/tradeUps'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import TradeUpChooser from './TradeUpChooser.vue'

const may = { view_price: 1, is_member_by: 1 }
const goods = (goods_id: number, changes = {}) => ({
  goods_id,
  num: 2,
  count: 5,
  price: '4.90',
  sale_control: may,
  goods: { goods_name: `换购品${goods_id}`, goods_image: `${goods_id}.png` },
  ...changes,
})
/**
 * The goods differ in one respect each: the second in number and price, the third may not be
 * bought, and the fourth needs 10 pieces instead of 5.
 */
const getFreeGoods = [
  goods(1),
  goods(2, { num: 3, price: '9.90' }),
  goods(3, { sale_control: { view_price: 0, is_member_by: 0, not_buy_msg: '超出经营范围' } }),
  goods(4, { count: 10 }),
]

/** What can be added to so many pieces of a line, of which the customer has ticked some. */
function show(num: number, ...ticked: number[]) {
  const line = { sku_id: 70, num, get_goods_free: { count: 5, goods_range: 2, getFreeGoods } }
  const proposal = readAs({ shop_goods_list: { goods_list: [line] } }, ordinaryOrder.payment.data)
  const tick = vi.fn<(ticked: TickedGoods[]) => void>()
  const page = mount(TradeUpChooser, {
    line: proposal?.shop_goods_list.goods_list[0],
    ticked: ticked.map((goods_id) => ({ sku_id: 70, goods_id, goods_name: '' })),
    onTick: tick,
  })
  const buttons = [...page.querySelectorAll('button')]
  return {
    texts: buttons.map((button) => {
      // A disabled button gets its cross whether it is pressed or not.
      const mark = button.disabled ? ' ✗' : button.getAttribute('aria-pressed') === 'true' ? ' ✓' : ''
      const picture = button.querySelector('img')?.src.split('/').at(-1)
      return `${picture} ${[...button.querySelectorAll(':scope > b, :scope > span:not(.tick-mark)')]
        .map(({ textContent }) => textContent.trim())
        .join(' ')}${mark}`
    }),
    tap(index: number) {
      buttons[index]?.click()
      // The callback gets the whole new list of ticked goods, not the change. Without a call the
      // result is undefined.
      return tick.mock.lastCall?.[0].map(({ goods_id }) => goods_id)
    },
  }
}

const first = '1_MID.png 换购品1 单价：￥4.90 数量：2'
const second = '2_MID.png 换购品2 单价：￥9.90 数量：3'
const third = '3_MID.png 换购品3 数量：2 超出经营范围 ✗'

test('goods that come with a line say what they cost, and each ticked one looks chosen', () => {
  // With 5 pieces the fourth goods are missing. The third show a reason in place of a price, since
  // view_price is 0.
  expect(show(5, 1, 2).texts).toEqual([`${first} ✓`, `${second} ✓`, third])
  expect(show(5, 2).texts).toEqual([first, `${second} ✓`, third])
  expect(show(10).texts).toHaveLength(4)
  // Below 5 pieces nothing is offered, not even what was ticked before.
  expect(show(4, 1).texts).toEqual([])
})

test('a tap adds goods to those that are ticked, or takes them back', () => {
  expect(show(5, 1).tap(1)).toEqual([1, 2])
  expect(show(5, 1, 2).tap(0)).toEqual([2])
  // No more than two can be chosen.
  expect(show(10, 1, 2).tap(3)).toBeUndefined()
  expect(notice.title).toBe('最多可选2个商品！')
})
