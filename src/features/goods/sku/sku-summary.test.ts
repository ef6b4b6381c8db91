/*
 * Mounts the selector's summary for a logged-in customer and compares all of its text and its
 * picture, case by case. Each row starts from the same fields and varies the mode, the promotion
 * or what the shop sent.
 */
import { expect, onTestFinished, test } from 'vitest'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { beginLogin, endLogin } from '@/services/session'
import { noGoodsRecord } from '../detailContract'
import { buyNow } from './modes'
import { ordinary, prepareSku } from './prepareSku'
import SkuSummary from './sku-summary.vue'

const fields = {
  price: '10.00',
  discount_price: '8.00',
  stock: 9,
  goods_limit: 3,
  sku_image: 'upload/250g.jpg',
  attr: { attr_specs: '250g' },
  sku_spec_format: [{ spec_value_name: '250g' }, { spec_value_name: '袋装' }],
  sale_control: { view_price: 1, is_member_by: 1 },
}
const offer = () => ({ price: '500积分', lines: ['库存：3', '每人限兑2件'], image: 'upload/gift.jpg' })

// With a quantity of 5 and a goods_limit of 3, 2 units remain at the usual price, hence
// 原价数量2x10.00. A positive is_member_discount removes that line, though the limit is still sent.
test.each<
  [string, mode: object, promotion: object | undefined, text: string, picture: string, sent?: object]
>([
  ['at their usual price', {}, undefined, '￥8.00￥10.00库存：9规格：250g已选规格：250g/袋装', '250g'],
  ['in a promotion', {}, {}, '￥10.00库存：9原价数量2x10.00规格：250g已选规格：250g/袋装', '250g'],
  [
    'in a promotion that is used up',
    {},
    {},
    '￥10.00库存：9规格：250g已选规格：250g/袋装',
    '250g',
    { is_member_discount: 1 },
  ],
  [
    'whose price is hidden',
    {},
    { priceRefusal: () => '资质审核中' },
    '￥资质审核中库存：9规格：250g已选规格：250g/袋装',
    '250g',
  ],
  ['for points', { offer }, {}, '500积分库存：3每人限兑2件已选规格：250g/袋装', 'gift'],
])('the selector of goods %s says what the chosen size costs', (_, more, promotion, text, picture, sent) => {
  beginLogin('a customer')
  // Ends the login even if an expectation fails, so that it can't leak into the next row.
  onTestFinished(endLogin)
  const answer = {
    timestamp: 1000,
    data: { goods_sku_detail: readAs({ ...fields, ...sent }, noGoodsRecord) },
  }
  const page = mount(SkuSummary, {
    goods: prepareSku(answer, ordinary),
    quantity: 5,
    mode: { ...buyNow, ...more },
    promotion,
  })
  // Whitespace is dropped, so only the words and their order count.
  expect(page.textContent.replace(/\s/g, '')).toBe(text)
  expect(page.querySelector('img')?.src).toContain(picture)
})
