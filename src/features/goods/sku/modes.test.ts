/*
 * Checks how a mode and a goods item decide the quantities on offer. Each row's fields are read
 * into a full record and pass through `prepareSku`, as they would for a screen, before `rulesOf`
 * and `offeredRange` judge them. Rules are matched partially, so a row names only the limits it is
 * about.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoodsRecord } from '../detailContract'
import type { QuantityRules } from '../quantity'
import { buyNow, joinCart, offeredRange, rulesOf, type SkuMode } from './modes'
import { ordinary, prepareSku } from './prepareSku'

const promotion = (bounds: Partial<QuantityRules>): SkuMode => ({ bounds: () => bounds })
const tieIn = { bundle_goods: { bundleSaleGoods: [{ pid: 0, count: 3 }] } }
const discount = { goods_min: 2, goods_limit: 10 }

// With `limitNumber` 3 a pack of 5 exceeds the limit, so the step falls to 1; with `max` 6 it
// stays 5. `limitNumber` leaves the range at [0, 0], since `offeredRange` reads only `max` and
// `maxBuy`.
test.each<[string, SkuMode, object, rules: Partial<QuantityRules>, range: [least: number, limit: number]]>([
  ['at the usual price', buyNow, { min_buy: 5, max_buy: 20 }, { minBuy: 5, maxBuy: 20 }, [0, 0]],
  ['at a discount', joinCart, discount, { minBuy: 0 }, [2, 10]],
  ['at a discount that is used up', joinCart, { ...discount, is_member_discount: 1 }, {}, [0, 0]],
  ['with others', joinCart, { min_buy: 5, ...tieIn }, { minBuy: 5, step: 3 }, [0, 0]],
  [
    'in a promotion',
    promotion({ max: 6 }),
    { min_buy: 5, max_buy: 20, ...discount },
    { minBuy: 0, maxBuy: 0, step: 5, max: 6 },
    [0, 6],
  ],
  ['in a promotion for less than a pack', promotion({ limitNumber: 3 }), { min_buy: 5 }, { step: 1 }, [0, 0]],
  ['in a promotion for one', promotion({ max: 0, maxBuy: 1, min: 1 }), {}, { maxBuy: 1 }, [1, 1]],
])('how many can be bought %s', (_, mode, fields, rules, [least, limit]) => {
  const goods_sku_detail = readAs({ stock: 100, ...fields }, noGoodsRecord)
  const goods = prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary)
  if (!goods) throw new Error('no goods')
  expect(rulesOf(mode, goods)).toMatchObject(rules)
  expect(offeredRange(mode, goods)).toMatchObject({ least, limit })
})
