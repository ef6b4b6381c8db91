/*
 * Mounts the price of goods and checks its text for goods sold alone, in a package or not to this
 * customer, then the two size properties that it sets.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../contract'
import GoodsPrice from './goods-price.vue'

const sale_control = { view_price: 1, is_member_by: 1 }
const goods = {
  price: '10.00',
  discount_price: '8.00',
  coupon_price: '7.50',
  market_price: '12.00',
  sale_control,
}

// In a package `promotion_price` leads, the word from `tip` is left out, and 10.00 turns into the
// price before the discount.
test.each([
  ['goods', {}, {}, '￥8.00￥10.00惠后约￥7.50建议零售价：￥12.00'],
  [
    'goods with a word before their price',
    {},
    { tip: '活动价' },
    '活动价￥8.00￥10.00惠后约￥7.50建议零售价：￥12.00',
  ],
  [
    'goods in a package',
    { promotion_price: '6.00', num: 2 },
    { goodsType: 'bundling', tip: '活动价' },
    '￥6.00优惠前：￥10.00套餐数量：2建议零售价：￥12.00',
  ],
  [
    'goods that the customer may not buy',
    { sale_control: { view_price: 1, not_buy_msg: '资质审核中' } },
    {},
    '￥资质审核中',
  ],
])('the price of %s says what each amount is', (_, fields, props, text) => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const page = mount(GoodsPrice, { info: readAs({ ...goods, ...fields }, noGoods), ...props })
  expect(page.textContent.replace(/\s/g, '')).toBe(text)
})

// The first row leaves `subSize` out, so the size of the lines below must come out smaller by
// itself.
test.each([[{ size: '50' }], [{ size: '50', subSize: '30' }]])(
  'the price with the sizes %j is larger than the lines below it',
  (sizes) => {
    const look = mount(GoodsPrice, { info: readAs(goods, noGoods), ...sizes }).querySelector<HTMLElement>(
      '.goods-price',
    )?.style
    // A property without a number becomes NaN, and no comparison with NaN holds, so the test then
    // fails.
    const [price, lines] = ['--price-size', '--price-sub-size'].map((name) =>
      Number(/[\d.]+/.exec(look?.getPropertyValue(name) ?? '')?.[0]),
    )
    expect(price).toBeGreaterThan(lines ?? Infinity)
  },
)
