/*
 * Checks the discount rules as plain functions and through the band that shows them. The cases
 * start from one running discount, override a few fields and pass through prepareSku, because
 * hasDiscount needs the prepared endsAt.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { noGoodsRecord } from '@/features/goods/detailContract'
import { ordinary, prepareSku } from '@/features/goods/sku/prepareSku'
import { appState } from '@/services/appState'
import { cardSaving, discountNote, hasDiscount } from './discount'
import DiscountBand from './DiscountBand.vue'

/**
 * The end is just 1 after the timestamp 1000 in goodsWith, so the discount still runs; an end_time
 * of 1000 counts as ended.
 */
const discounted = { promotion_type: '1', end_time: 1001, discount_price: '9.00', goods_limit: 5 }

function goodsWith(fields: object) {
  const goods_sku_detail = readAs({ ...discounted, ...fields }, noGoodsRecord)
  const goods = prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary)
  if (!goods) throw new Error('no goods')
  return goods
}

// A tie goes to the customer's own price: '9' equals the discount of '9.00' although the texts
// differ.
test.each([
  ['runs', {}, true],
  ['has ended', { end_time: 1000 }, false],
  ['is better than the customer’s own price', { member_price: '10.00' }, true],
  ['is no better than the customer’s own price', { member_price: '9' }, false],
])('a discount that %s', (_, fields, isShown) => {
  expect(hasDiscount(goodsWith(fields))).toBe(isShown)
})

// A missing is_member_discount is tested before the limit, so the limit of 5 stays unsaid there.
// Both 0 and '0' count as not taking part.
test.each([
  [{}, '--请登录后查看活动详情'],
  [{ is_member_discount: 0 }, '限购5,售卖5个商品后恢复原价'],
  [{ is_member_discount: '0' }, '限购5,售卖5个商品后恢复原价'],
  [{ is_member_discount: 1 }, '已参加优惠活动'],
  [{ is_member_discount: 0, goods_limit: 0 }, '此商品不限购'],
])('a discount with %j says "%s"', (fields, note) => {
  expect(discountNote(goodsWith(fields))).toBe(note)
})

// The saving starts from the price in force: 9.00 - 7.50 = 1.50, but 8.00 - 7.50 = 0.50 with the
// lower member price. An empty card price saves nothing.
test.each([
  ['7.50', {}, '1.50'],
  ['7.50', { member_price: '8.00' }, '0.50'],
  ['9.00', {}, '0.00'],
  ['', {}, '0.00'],
])('a card with the price "%s" saves %j %s', (price, fields, saving) => {
  expect(cardSaving(goodsWith(fields), price)).toBe(saving)
})

test('below the pictures, a customer reads of a discount only if it is the best price', () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const shown = ['', '8.50'].map(
    (member_price) => mount(DiscountBand, { goods: goodsWith({ member_price, end_time: 4600 }) }).textContent,
  )
  expect(shown).toEqual([expect.stringMatching(/请登录后查看活动详情.*距结束仅剩\s*\d/), ''])
})
