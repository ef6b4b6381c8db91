import { expect, test } from 'vitest'
import { ordinaryOrder } from '@/features/checkout/contract'
import { readAs } from '@/platform/json'
import { piecesByPrice, priceTips } from './goodsPrices'
import { orderReduction } from './orderPromotion'

/** Lines as the shop sends them. */
function linesOf(...goods_list: object[]) {
  const proposal = readAs({ shop_goods_list: { goods_list } }, ordinaryOrder.payment.data)
  return proposal?.shop_goods_list.goods_list ?? []
}

const prices = { price: '20', discount_price: '15', original_price: '22', unit: '盒' }
const special = { ...prices, is_discount: 1, goods_min: 10 }
const offer = { count: 5, getFreeGoods: [] }

test.each([
  ['a usual price', { ...prices, num: 3 }, ['20x3'], 0],
  ['more units than the special price covers', { ...prices, goods_limit: 5, num: 8 }, ['15x5', '22x3'], 2],
  ['as many units as the special price covers', { ...prices, goods_limit: 5, num: 5 }, ['15x5'], 1],
  ['too little for a discount', { ...special, num: 6 }, ['20x6'], 1],
  ['enough for a discount', { ...special, num: 10 }, ['15x10'], 0],
  ['a discount for a part', { ...special, goods_limit: 12, num: 15 }, ['15x12', '20x3'], 2],
  [
    'a discount for whole multiples',
    { ...special, promotion_info: { num_multiple: 5 }, num: 12 },
    ['15x10', '20x2'],
    0,
  ],
  ['an offer that is not reached', { ...special, get_goods_free: offer, num: 4 }, ['20x4'], 2],
])('%s', (_, line, shown, tips) => {
  const [goods] = linesOf(line)
  expect(goods && piecesByPrice(goods).map(({ price, num }) => `${price}x${num}`)).toEqual(shown)
  expect(goods && priceTips(goods)).toHaveLength(tips)
})

test('a full reduction says what it takes off and what it gives', () => {
  const coupon_data = [
    { type: 'discount', discount: '9.00' },
    { type: 'reward', money: '5.00' },
  ]
  const rule = {
    '100.00': {
      limit: '100',
      discount_money: 10,
      free_shipping: 1,
      coupon: [4],
      coupon_data: [coupon_data[1]],
    },
    '200.00': { limit: '200', discount_money: 30, point: 50, coupon: '3,4', coupon_data, coupon_num: [1, 2] },
  }
  expect(orderReduction({ manjian_name: '', type: 0, rule })).toEqual({
    texts: [
      '购买可享受满100.00元减10元；满200.00元减30元',
      '购物满200.00元可得50积分',
      '购物满100.00元送1张5元优惠券；满200.00元送1张9折优惠券、送2张5元优惠券',
    ],
    freeShipping: '购物满100.00元包邮',
  })
})
