/*
 * Checks the rows that explain the sum in the checkouts of bales, presales and goods for points.
 * One raw answer, `sent`, is read with the checkout's own payment schema and then passed to its
 * `sums`, so the cases cover the reading as well as the rows.
 */
import { expect, test } from 'vitest'
import { noChoices } from '@/features/checkout/choices'
import type { CheckoutKind } from '@/features/checkout/kind'
import { readAs } from '@/platform/json'
import { baleCheckout } from './bale/checkout'
import { pointCheckout } from './point/checkout'
import { presaleCheckout } from './presale/checkout'

/**
 * The amounts all differ, so a row that takes the wrong field can't pass by chance.
 */
const sent = {
  goods_money: '136.00',
  delivery_money: '8.00',
  invoice_money: '4.08',
  promotion_money: '2.00',
  coupon_money: '5.00',
  balance_money: '7.70',
  presale_money: '30.50',
  presale_deposit_money: '20.00',
  shop_goods_list: { invoice: { invoice_rate: '3' }, invoice_delivery_money: '6.00' },
}
const added = ['+运费 8.00', '+税费(3%) 4.08', '+发票邮寄费 6.00', '-优惠 2.00', '-优惠券 5.00']

/** The rows that a checkout with an invoice shows. */
function rowsOf<Terms extends object>({ endpoints, sums }: CheckoutKind<Terms>, fields = {}) {
  const proposal = readAs({ ...sent, ...fields }, endpoints.payment.data)
  // An answer that can't be read, or a checkout without `sums`, gives undefined here, and the
  // comparison with the expected rows fails.
  const rows = proposal && sums?.(proposal, { ...noChoices, is_invoice: 1 })
  return rows?.map(({ sign = '', name, money, text }) => `${sign}${name} ${text ?? money}`)
}

// The presale's 10.50 is 30.50 − 20.00, what the deposit counts for beyond the deposit itself.
// Goods for points show the total of 600, not the 300 of `exchange_info`, and the coupon has no
// delivery cost although 8.00 is sent.
test.each([
  ['a bale', rowsOf(baleCheckout), ['商品金额 136.00', ...added, '-使用余额 7.70']],
  ['a presale', rowsOf(presaleCheckout), ['商品金额 136.00', '-定金膨胀 10.50', ...added]],
  [
    'goods for points',
    rowsOf(pointCheckout, { exchange_info: { type: 1, point: 300 }, point: 600 }),
    ['所需积分 600积分', '+运费 8.00'],
  ],
  [
    'a coupon for points',
    rowsOf(pointCheckout, { exchange_info: { type: 2, point: 80 }, point: 80 }),
    ['所需积分 80积分', '+运费 0'],
  ],
])('the checkout for %s says what makes up the sum', (_, rows, shown) => {
  expect(rows).toEqual(shown)
})
