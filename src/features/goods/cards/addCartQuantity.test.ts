/*
 * Checks quantities that are changed by steps and by typing, together with the reason when the
 * result isn't what was asked for.
 */
import { expect, test } from 'vitest'
import { noGoods } from '../contract'
import { changeBySteps, changeTo } from './addCartQuantity'

const goods = { ...noGoods, min_buy: 10, stock: 1000, unit: '盒' }
const limited = { ...goods, is_limit: 1, limit_type: 1, max_buy: 30 }

// One step is `min_buy`: 20 + 10 = 30 exceeds a stock of 25, so 25 comes back with the reason.
test.each([
  ['one up', goods, 10, 1, 20, undefined],
  ['up beyond the stock', { ...goods, stock: 25 }, 20, 1, 25, '超出库存'],
  ['up with nothing left', { ...goods, stock: 0 }, 20, 1, 20, '超出库存'],
  ['up beyond the limit', limited, 30, 1, 30, '该商品每人限购30盒'],
  [
    'up after an earlier purchase',
    { ...limited, purchased_num: 2 },
    10,
    1,
    10,
    '该商品每人限购30盒，您已购买了2盒',
  ],
  ['up with a limit of another kind', { ...limited, limit_type: 2 }, 30, 1, 40, undefined],
  ['one down', goods, 20, -1, 10, undefined],
  ['down to the least quantity', goods, 15, -1, 10, undefined],
  ['down from it', goods, 10, -1, 10, '最低购买'],
  ['up without a least quantity', { ...goods, min_buy: 0 }, 1, 1, 2, undefined],
])('%s', (_, record, num, steps, result, refusal) => {
  // `toEqual` treats an undefined `refusal` like an absent one.
  expect(changeBySteps(record, num, steps)).toEqual({ num: result, refusal })
})

// From 10, typing 37 asks for trunc(27 / 10) = 2 steps and gives 30; from 15, one step reaches 25
// exactly, so nothing is refused.
test.each([
  [10, 30, 30, undefined],
  [10, 37, 30, '必须为当前商品起售数量的倍数才能购买'],
  [20, 25, 20, '必须为当前商品起售数量的倍数才能购买'],
  [20, 0, 10, '最低购买'],
  [15, 25, 25, undefined],
])('at %i, typing %i gives %i', (num, typed, result, refusal) => {
  expect(changeTo(goods, num, typed)).toEqual({ num: result, refusal })
})
