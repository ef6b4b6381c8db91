/*
 * Puts single taps through `varietyQuantity`, with each row's fields laid over `noGoods`, and
 * compares quantity and message together.
 */
import { expect, test } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { varietyQuantity } from './varietyQuantity'

const packed = { min_buy: 5, stock: 20 }
/**
 * With this kind of limit, earlier purchases block a new line even when room is left: 10 - 3
 * leaves 7, yet the tap is refused.
 */
const personal = { stock: 99, is_limit: 1, limit_type: 2 }

test.each<[object, number, '-' | '+', number, string?]>([
  [packed, 0, '+', 5],
  [packed, 5, '+', 6],
  [packed, 5, '-', 4],
  [packed, 1, '-', 0],
  [packed, 20, '+', 20, '库存不足'],
  [{ stock: 0 }, 0, '+', 0, '库存不足'],
  [{ ...personal, max_buy: 3 }, 2, '+', 3],
  [{ ...personal, max_buy: 3 }, 3, '+', 3, '该商品每人限购3件'],
  [{ ...personal, max_buy: 10, purchased_num: 3 }, 0, '+', 0, '该商品每人限购10件，您已购买了3件'],
  [{ ...personal, limit_type: 1, max_buy: 4, purchased_num: 3, unit: '盒' }, 4, '+', 4, '该商品每人限购4盒'],
])('with %j, %i and a tap on "%s" make %i', (goods, num, action, quantity, message) => {
  // `toEqual` takes an undefined `message` for an absent one.
  expect(varietyQuantity({ ...noGoods, ...goods }, num, action)).toEqual({ quantity, message })
})
