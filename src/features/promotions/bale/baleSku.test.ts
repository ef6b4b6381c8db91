/*
 * Checks what the selector may do with goods for a bale, by passing `baleSku` and `baleMode`
 * through the selector's own rules.
 */
import { expect, test } from 'vitest'
import { noGoodsRecord } from '@/features/goods/detailContract'
import { changeQuantity, mostOf } from '@/features/goods/quantity'
import { rulesOf } from '@/features/goods/sku/modes'
import { baleMode, baleSku } from './baleSku'

test('a bale takes single pieces, whatever packs and limits the goods usually have', () => {
  const limits = { min_buy: 10, is_limit: 1, max_buy: 20, goods_limit: 5 }
  const goods = { ...noGoodsRecord, ...limits, stock: 50, slides: [], show_price: '', endsAt: 0 }
  const rules = rulesOf(baleMode('7'), baleSku(goods))
  // `baleSku` has set the limits to 0, so neither the minimum of 10 nor the maximum of 5 counts,
  // and only the stock of 50 is left.
  expect(changeQuantity('+', 1, rules).quantity).toBe(2)
  expect(mostOf(rules)).toBe(50)
})

test('a bale only takes the sizes that it names', () => {
  const refused = (sku_id: number) => {
    const goods = { ...noGoodsRecord, sku_id, slides: [], show_price: '', endsAt: 0 }
    return Boolean(baleMode('17,80').refusal?.(goods, sku_id))
  }
  // 7 and 8 also occur inside "17,80", so this fails if the ids are searched as text and not
  // compared whole.
  expect([17, 80, 7, 8].map(refused)).toEqual([false, false, true, true])
})
