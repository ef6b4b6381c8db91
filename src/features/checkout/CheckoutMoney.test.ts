/*
 * One list of rows covers the cases of a checkout sum: plain, added, taken off, nothing and with
 * its own text.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import CheckoutMoney from './CheckoutMoney.vue'

test('the sums of an order say what is added and taken off, and leave out what is nothing', () => {
  // A zero stays where there is no sign, but drops out with one, as does an empty sum. A text
  // replaces both sign and amount.
  const rows = [
    { name: '商品金额', money: '0' },
    { name: '运费', sign: '+', money: '8.6' },
    { name: '税费', sign: '+', money: '0.00' },
    { name: '优惠券', sign: '-', money: '30' },
    { name: '积分抵扣', sign: '-', money: '' },
    { name: '定金膨胀', sign: '-', money: '5', text: '已抵￥5' },
  ]
  const shown = [...mount(CheckoutMoney, { rows }).querySelectorAll('dl > div')]
  expect(shown.map(({ textContent }) => textContent)).toEqual([
    '商品金额￥0.00',
    '运费+￥8.60',
    '优惠券-￥30.00',
    '定金膨胀已抵￥5',
  ])
})
