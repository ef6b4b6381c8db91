/*
 * Visits a screen twice and checks that the second visit shows what the shop says by then. A row
 * holds two visits, each with answers and the texts that they lead to. The test waits for the
 * first texts, changes the answers in place, comes back and waits for the second ones, so a screen
 * that keeps its old data fails.
 */
import type { Component } from 'vue'
import { test, vi } from 'vitest'
import { appState } from '@/services/appState'
import CustomerCart from '@/screens/pages/goods/cart/parts/CustomerCart.vue'
import { openScreen } from '@tests/openScreen'
import CouponReceive from './coupon_receive/coupon_receive.vue'
import Coupons from './coupon/coupon.vue'
import Search from './search/search.vue'

/**
 * Ten coupons, one for each customer. With `lead_count` 10 they have run out, and with one
 * received the customer has reached `max_fetch`.
 */
const coupon = {
  coupon_type_id: 1,
  coupon_name: '满减券',
  type: 'reward',
  money: '10.00',
  count: 10,
  max_fetch: 1,
}
const line = { cart_id: 1, sku_id: 11, goods_name: '枸杞子', price: '8.00', stock: 9, num: 2 }
/**
 * The line is put into both cart answers, so that they can't contradict each other. The total is
 * given separately and has to fit the change: 2 × 8.00 is 16.00, and 3 × 7.50 is 22.50.
 */
const cartWith = (change: object, goods_money: string) => ({
  'cart/goodslists': { code: 0, data: [{ ...line, ...change }], bundling: [] },
  'cart/lists': [{ ...line, ...change }],
  'Cart/calculate': { order: { goods_money } },
  'goodssku/recommend': { count: 0, list: [] },
})

/** What the shop answers, and what the customer reads then. */
type Visit = [answers: Record<string, object>, texts: string[]]

test.each<[string, Component, string, Visit, Visit]>([
  [
    'in the cart, the price and the stock',
    CustomerCart,
    '/pages/goods/cart/cart',
    [cartWith({}, '16.00'), ['￥8.00', '库存：9', '合计￥16.00', '结算(2)']],
    [cartWith({ price: '7.50', stock: 5, num: 3 }, '22.50'), ['￥7.50', '库存：5', '合计￥22.50', '结算(3)']],
  ],
  [
    'in the coupon centre, which coupons are left',
    Coupons,
    '/otherpages/goods/coupon/coupon',
    [{ typepagelists: { count: 1, list: [coupon] } }, ['满减券领取']],
    [{ typepagelists: { count: 1, list: [{ ...coupon, lead_count: 10 }] } }, ['满减券已抢光']],
  ],
  [
    'on the screen of a coupon, whether it can be received',
    CouponReceive,
    '/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=1',
    [{ 'coupon/typeinfo': coupon, 'coupon/receivedNum': { code: 0, data: 0 } }, ['领取注']],
    [{ 'coupon/receivedNum': { code: 0, data: 1 } }, ['该优惠券领取已达到上限']],
  ],
  [
    'in the search, the words that others look for',
    Search,
    '/otherpages/goods/search/search',
    [{ 'goods/hotSearchWords': { words: '口罩,体温计' } }, ['热门搜索口罩体温计']],
    [{ 'goods/hotSearchWords': { words: '感冒灵' } }, ['热门搜索感冒灵']],
  ],
])(
  'a customer who comes back reads what is new: %s',
  async (_, screen, address, [first, before], [next, after]) => {
    vi.spyOn(appState, 'isOn').mockReturnValue(true)
    // A copy, because the answers of the second visit are written into it and the row should stay
    // as it is.
    const answers = { ...first }
    const { shows, comeBack } = openScreen(screen, address, answers)
    for (const text of before) await shows(text)
    // Answers that the second visit doesn't name remain. The screen of the coupon thus keeps its
    // `coupon/typeinfo`, and the number received alone goes from 0 to 1.
    Object.assign(answers, next)
    comeBack()
    for (const text of after) await shows(text)
  },
)
