/*
 * Mounts the discounts of an order and checks the summary of each kind, then the details that open
 * with a tap on the reductions. In the table, the shop's goods data says what is possible, the
 * money what was taken off, and the choices what the customer wants. An order without discounts
 * must show no text at all.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noChoices } from '@/features/checkout/choices'
import { ordinaryOrder } from '@/features/checkout/contract'
import { readAs } from '@/platform/json'
import OrderDiscounts from './OrderDiscounts.vue'

const coupon_list = [{ coupon_id: 7, money: '30.00' }]
const manjian = { manjian_info: { manjian_name: '满减', rule: [] } }

test.each([
  ['none', {}, {}, {}, ''],
  [
    'a coupon',
    { coupon_list },
    { coupon_money: '30' },
    { coupon: { coupon_id: 7 } },
    '优惠券已使用优惠券，优惠￥30.00',
  ],
  ['a coupon that isn’t used', { coupon_list }, {}, { coupon: { coupon_id: 0 } }, '优惠券不使用优惠券'],
  ['a reduction', { promotion: { manjian } }, {}, {}, '活动优惠满减送'],
  [
    'a reduction and free delivery',
    { promotion: { manjian, freeshipping: { price: '800.00' } } },
    {},
    {},
    '活动优惠满减送满额包邮',
  ],
  ['points', { max_usable_point: 500 }, { point_money: '5' }, { is_point: 1 }, '使用500积分可抵扣￥5.00✓'],
  ['points that aren’t used', { max_usable_point: 500 }, { point_money: '0.00' }, {}, '使用500积分可抵扣'],
])('the checkout names the discounts of an order: %s', (_, shop_goods_list, money, choices, text) => {
  const proposal = readAs({ pay_money: '88.50', ...money, shop_goods_list }, ordinaryOrder.payment.data)
  const page = mount(OrderDiscounts, { proposal, choices: { ...noChoices, ...choices } })
  const isOn = page.querySelector('[role=switch]')?.getAttribute('aria-checked') === 'true'
  // The switch for the points has no text of its own, so its state is added as a tick.
  const shown = `${page.textContent}${isOn ? '✓' : ''}`
  expect(shown.replace(/\s+/g, '')).toBe(text)
})

test('a tap on the reductions says from which sum there is what', async () => {
  // The threshold is 100 without decimals in the rule, but is shown as 100.00.
  const rule = { '100.00': { limit: '100', discount_money: 10, free_shipping: 1 } }
  const promotion = {
    manjian: { manjian_info: { manjian_name: '秋冬满减', type: 0, rule } },
    freeshipping: { price: '800.00' },
  }
  const sent = { pay_money: '88.50', shop_goods_list: { promotion } }
  const page = mount(OrderDiscounts, {
    proposal: readAs(sent, ordinaryOrder.payment.data),
    choices: noChoices,
  })
  page.querySelector('button')?.click()
  const texts = () =>
    [...page.querySelectorAll('.order-promotion :is(b, p)')].map(({ textContent }) => textContent)
  // The details appear some time after the tap, hence the polling. Free freight has two sources
  // here, the promotion from 800.00 and the rule from 100.00, and both are listed.
  await expect
    .poll(texts)
    .toEqual(['秋冬满减', '购买可享受满100.00元减10元', '包邮', '满800.00包邮', '购物满100.00元包邮'])
})
