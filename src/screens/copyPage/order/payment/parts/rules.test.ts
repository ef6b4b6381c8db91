/*
 * Checks the rules for prices, hints, reductions, sums and default choices by calling them
 * directly, without a page. linesOf and proposalWith pass raw objects through the payment
 * contract, so the rules get the shape that they work with at the checkout. The tables and
 * expected texts double as worked examples.
 */
import { expect, test } from 'vitest'
import { noChoices } from '@/features/checkout/choices'
import { ordinaryOrder } from '@/features/checkout/contract'
import type { MoneyRow } from '@/features/checkout/kind'
import { promotionSums } from '@/features/checkout/sums'
import { readAs } from '@/platform/json'
import { piecesByPrice, priceTips, promotionOf } from './goodsPrices'
import { orderReduction } from './orderPromotion'
import { ordinaryCheckout, receiptsOf } from './ordinaryCheckout'

/** Lines as the shop sends them. */
function linesOf(...goods_list: object[]) {
  const proposal = readAs({ shop_goods_list: { goods_list } }, ordinaryOrder.payment.data)
  return proposal?.shop_goods_list.goods_list ?? []
}

const prices = { price: '20', discount_price: '15', original_price: '22', unit: '盒' }
/**
 * Ten pieces are the least for the discount, so the same line with 6 stays at the usual price.
 */
const special = { ...prices, is_discount: 1, goods_min: 10 }
const offer = { count: 5, getFreeGoods: [] }

// Each case gives a line, its prices with their pieces, and its hints. With multiples of 5, 12
// pieces get the discount for 10 and the usual price for 2. With a limit of 12, 15 pieces split
// into 12 and 3. A plain line charges original_price above its limit, a discounted one price.
test.each([
  ['a usual price', { ...prices, num: 3 }, ['20x3'], []],
  [
    'more units than the special price covers',
    { ...prices, goods_limit: 5, num: 8 },
    ['15x5', '22x3'],
    ['提示：当前限购特价5x15', '原价:3x22'],
  ],
  [
    'as many units as the special price covers',
    { ...prices, goods_limit: 5, num: 5 },
    ['15x5'],
    ['提示：正在享受限购数量x5'],
  ],
  [
    'fewer units than the special price covers',
    { ...prices, goods_limit: 5, num: 3 },
    ['15x3'],
    ['提示：当前限购特价您还可购买x2'],
  ],
  [
    'too little for a discount',
    { ...special, num: 6 },
    ['20x6'],
    ['提示：当前商品起购数量为10盒,小于10盒将不享受折扣'],
  ],
  ['enough for a discount', { ...special, num: 10 }, ['15x10'], []],
  [
    'a discount for a part',
    { ...special, goods_limit: 12, num: 15 },
    ['15x12', '20x3'],
    ['提示：当前限购特价12x15', '原价：3x20'],
  ],
  [
    'a discount for whole multiples',
    { ...special, promotion_info: { num_multiple: 5 }, num: 12 },
    ['15x10', '20x2'],
    [],
  ],
  [
    'an offer that is not reached',
    { ...special, get_goods_free: offer, num: 4 },
    ['20x4'],
    [
      '提示：暂未达到购买换购数量,如需参与请重新添加购买数量！',
      '提示：当前商品起购数量为10盒,小于10盒将不享受折扣',
    ],
  ],
  [
    'a special price that is used up',
    { ...prices, is_member_discount: 1, num: 1 },
    ['20x1'],
    ['提示：您已购买过当前特价产品现恢复原价'],
  ],
])('%s', (_, line, shown, tips) => {
  const [goods] = linesOf(line)
  // If the line couldn't be read, goods is undefined and the comparison fails, rather than passing
  // without a check.
  expect(goods && piecesByPrice(goods).map(({ price, num }) => `${price}x${num}`)).toEqual(shown)
  expect(goods && priceTips(goods)).toEqual(tips)
})

test('a line is marked with its promotion, unless its price is the usual one', () => {
  const discounted = { ...special, promotion_label: 'discount' }
  // The three lines carry the same label. Without a discount it is ignored, and an offer replaces
  // it with 换购.
  const lines = linesOf({ ...discounted, is_discount: 0 }, discounted, {
    ...discounted,
    get_goods_free: offer,
  })
  expect(lines.map(promotionOf)).toEqual([undefined, '折扣', '换购'])
})

test('a full reduction says what it takes off and what it gives', () => {
  const coupon_data = [
    { type: 'discount', discount: '9.00' },
    { type: 'reward', money: '5.00' },
  ]
  // The ids of the coupons come as an array in one step and as text in the other. coupon_num goes
  // with coupon_data by position, so the second step gives one 9折 coupon and two of 5元; without
  // it, one of each is given.
  const rule = {
    '100.00': {
      limit: '100',
      discount_money: 10,
      free_shipping: 1,
      coupon: [4],
      coupon_data: [coupon_data[1]],
    },
    '200.00': {
      limit: '200',
      discount_money: 30,
      free_shipping: 1,
      point: 50,
      coupon: '3,4',
      coupon_data,
      coupon_num: [1, 2],
    },
  }
  // Points come with the second step alone, so that sentence has one part. Both steps bring free
  // freight, and the lower one is named because it is first.
  expect(orderReduction({ manjian_name: '', type: 0, rule })).toEqual({
    texts: [
      '购买可享受满100.00元减10元；满200.00元减30元',
      '购物满200.00元可得50积分',
      '购物满100.00元送1张5元优惠券；满200.00元送1张9折优惠券、送2张5元优惠券',
    ],
    freeShipping: '购物满100.00元包邮',
  })
  // Zero, as text or as a number, counts as not given, so the step leaves no sentence behind.
  const nothing = { limit: '500', discount_money: '0.00', point: 0, free_shipping: 0 }
  expect(orderReduction({ manjian_name: '', type: 0, rule: [nothing] }).texts).toEqual([])
  const steps = [
    { limit: '3', discount_money: 10 },
    { limit: '5', discount_money: 20, free_shipping: 1 },
  ]
  // With type 1 the limit counts pieces instead of money. Free freight starts at the second step
  // here.
  expect(orderReduction({ manjian_name: '', type: 1, rule: steps })).toEqual({
    texts: ['购买可享受满3件减10元；满5件减20元'],
    freeShipping: '购物满5件包邮',
  })
})

/** A proposal in which each sum is different. */
function proposalWith(changes: object = {}) {
  // No two amounts are alike, so a row that reads the wrong field can't pass by chance.
  const proposal = readAs(
    {
      goods_money: '200.10',
      promotion_money: '1.10',
      coupon_money: '2.20',
      delivery_money: '3.30',
      point_money: '4.40',
      member_card_money: '5.50',
      invoice_money: '6.60',
      order_money: '190.00',
      pay_money: '180.00',
      shop_goods_list: { invoice: { invoice_rate: '3' }, invoice_delivery_money: '7.70' },
      ...changes,
    },
    ordinaryOrder.payment.data,
  )
  // expect.fail throws, so callers get a proposal that is certainly there.
  return proposal ?? expect.fail('no proposal')
}
const textsOf = (rows: readonly MoneyRow[] = []) =>
  rows.map(({ name, sign = '', money }) => `${name} ${sign}${money}`)

test('an order lists each sum that it consists of, and no freight for virtual goods', () => {
  const sums = (changes?: object) => textsOf(ordinaryCheckout.sums?.(proposalWith(changes), noChoices))
  expect(sums()).toEqual([
    '商品总金额 200.10',
    '满减优惠 减1.10',
    '优惠券 减2.20',
    '运费 +3.30',
    '积分抵扣 -4.40',
    '客户卡 +5.50',
  ])
  // The delivery money is still 3.30 in this proposal, so the 0 comes from is_virtual.
  expect(sums({ is_virtual: 1 })).toContain('运费 +0')
})

test('an order in a promotion also lists what its invoice costs', () => {
  const sums = (is_invoice: number, changes?: object) =>
    textsOf(promotionSums(proposalWith(changes), { ...noChoices, is_invoice }))
  // The two rows for the invoice belong between the freight and the reductions, hence the split
  // and the slice below. The rate of 3 appears in the name of the tax row.
  const [first, ...others] = ['商品金额 200.10', '运费 +3.30', '优惠 -1.10', '优惠券 -2.20']
  expect(sums(0)).toEqual([first, ...others])
  expect(sums(1)).toEqual([first, '运费 +3.30', '税费(3%) +6.60', '发票邮寄费 +7.70', ...others.slice(1)])
  expect(sums(0, { is_virtual: 1 })).toContain('运费 +0')
})

test('a receipt and the term of a customer card stay chosen while they are offered', () => {
  // The shop gives no 无 here, so 普票 with the value 2 is the first receipt that it offers.
  const proposal = proposalWith({
    invoices: { invoice_status: 0, invoice_status_two: 1, invoice_status_three: 1 },
    recommend_member_card: { charge_rule: { month: '19.90', year: '168.00' } },
  })
  const defaults = (chosen: object) => ordinaryCheckout.defaults?.(proposal, chosen)
  expect(receiptsOf(proposal).map(({ name }) => name)).toEqual(['普票', '专票'])
  expect(defaults({})).toMatchObject({ is_point: 1, receipt_type: 2, member_card_unit: 'month' })
  const wanted = { is_point: 0, receipt_type: 3, is_open_card: 1, member_card_unit: 'year' }
  // The 0 for the points must survive, although points are used by default.
  expect(defaults(wanted)).toEqual(wanted)
  // Neither the receipt 1 nor the term week is offered, so both fall back to the first offer.
  expect(defaults({ receipt_type: 1, member_card_unit: 'week' })).toMatchObject({
    receipt_type: 2,
    member_card_unit: 'month',
  })
  // A card that is no longer offered isn't bought.
  expect(ordinaryCheckout.defaults?.(proposalWith(), wanted).is_open_card).toBeFalsy()
})
