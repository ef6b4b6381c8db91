import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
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
  const shown = `${page.textContent}${isOn ? '✓' : ''}`
  expect(shown.replace(/\s+/g, '')).toBe(text)
})
