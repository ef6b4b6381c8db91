/*
 * Checks what `billOf` charges for small carts. The table pairs items and means with the expected
 * money, and the last test looks at how discounts are spread over the items. Items are written in
 * yuan, but means and expected amounts in cents. The results also rest on the offers in the
 * catalogue, so a change there can fail a case while the bill is unchanged.
 */
import { expect, test } from 'vitest'
import { goodsNamed } from '../catalogue/catalogue'
import { couponTypes } from '../catalogue/offers/couponTypes'
import { billOf, type Item, type Means, type Money } from './bill'

/**
 * `yuan` is the amount of the whole line, not the price of a piece: `stomach(10, 200)` is ten
 * pieces for 200 yuan together.
 */
const item = (name: string, num: number, yuan: number, isFixed = false): Item => ({
  goods: goodsNamed(name),
  num,
  amount: yuan * 100,
  isFixed,
})
const coupon = (name: string) => couponTypes.find((type) => type.name === name)

/** 10 off from 100, 40 off and no freight from 300. */
const cold = (yuan: number) => item('布洛芬缓释胶囊', 1, yuan)
/** 5 % off from 3 pieces, 10 % from 10. */
const stomach = (num: number, yuan: number) => item('奥美拉唑肠溶胶囊', num, yuan)
/** In no full reduction. */
const heart = (yuan: number) => item('缬沙坦胶囊', 1, yuan)

/**
 * 10 yuan, waived from 800 yuan of goods, counted before discounts.
 */
const freight = { price: 1000, freeFrom: 80_000 }

// With two reductions at once, the cold goods reach 120 yuan together and lose 1000 cents, and the
// stomach goods lose 5 % of 10,000, which makes 1500. In the deposit case only 2000 is due now,
// and 10,000 less the deposit's worth of 3000 leaves 7000 for later.
test.each<[string, Item[], Means, Partial<Money>]>([
  ['nothing off', [heart(50)], {}, { goods_money: 5000, promotion_money: 0, pay_money: 5000 }],
  ['just below a full reduction', [cold(99.99)], {}, { promotion_money: 0 }],
  ['a full reduction', [cold(100)], {}, { promotion_money: 1000, pay_money: 9000 }],
  ['a full reduction by pieces', [stomach(10, 200)], {}, { promotion_money: 2000 }],
  ['two full reductions at once', [cold(60), cold(60), stomach(3, 100)], {}, { promotion_money: 1500 }],
  ['a package without a full reduction', [item('布洛芬缓释胶囊', 1, 500, true)], {}, { promotion_money: 0 }],
  ['a coupon', [heart(300)], { coupon: coupon('全场满减券') }, { coupon_money: 3000 }],
  ['a coupon out of reach', [heart(299)], { coupon: coupon('全场满减券') }, { coupon_money: 0 }],
  [
    'a coupon for some of the goods',
    [cold(90), heart(900)],
    { coupon: coupon('感冒用药券') },
    { coupon_money: 0 },
  ],
  ['a discount coupon', [item('枸杞子', 1, 300)], { coupon: coupon('饮片折扣券') }, { coupon_money: 3000 }],
  ['a limited discount', [item('枸杞子', 1, 900)], { coupon: coupon('饮片折扣券') }, { coupon_money: 5000 }],
  ['points for a tenth', [heart(100)], { points: 5000, usesPoints: true }, { point_money: 1000 }],
  ['all points', [heart(100)], { points: 300, usesPoints: true }, { point_money: 300, pay_money: 9700 }],
  ['freight', [heart(100)], { freight }, { delivery_money: 1000, pay_money: 11_000 }],
  ['no freight for a large order', [heart(800)], { freight }, { delivery_money: 0 }],
  ['no freight by a full reduction', [cold(300)], { freight }, { delivery_money: 0, pay_money: 26_000 }],
  [
    'a balance that pays all',
    [heart(100)],
    { freight, balance: 50_000 },
    { balance_money: 11_000, pay_money: 0 },
  ],
  [
    'trade-up goods, which the balance doesn’t pay',
    [heart(100)],
    { balance: 50_000, tradeUps: 200 },
    { goods_money: 10_200, order_money: 10_200, balance_money: 10_000, pay_money: 200 },
  ],
  [
    'an invoice on paper',
    [heart(100)],
    { invoice: { rate: 3, postage: 800 } },
    { invoice_money: 300, invoice_delivery_money: 800, pay_money: 11_100 },
  ],
  [
    'a deposit, which is all that the balance pays',
    [heart(100)],
    { balance: 50_000, deposit: { amount: 2000, worth: 3000 } },
    { order_money: 10_000, balance_money: 2000, pay_money: 0, final_money: 7000 },
  ],
  ['a customer card', [heart(100)], { card: 1990 }, { member_card_money: 1990, order_money: 11_990 }],
])('bills %s', (_, items, means, money) => {
  // Compares only the fields that a case lists.
  expect(billOf(items, means).money).toMatchObject(money)
})

test('discounts are spread over the goods to which they apply, to the cent', () => {
  // The reduction of 1000 is split into 333, 334 and 333, which leaves 3000, 2999 and 3002. A
  // tenth of the remaining 14,001 allows 1400 points, which take 300 from each of these and 500
  // from the last item.
  const items = [cold(33.33), cold(33.33), cold(33.35), heart(50)]
  const { money, paid } = billOf(items, { points: 5000, usesPoints: true })
  expect(paid.reduce((sum, amount) => sum + amount, 0)).toBe(money.pay_money)
  expect(paid).toEqual([2700, 2699, 2702, 4500])
})
