/*
 * Turns short step strings into the lines of a bale by running each step through `withNum`, then
 * checks the cents that `balePrice` gives for groups of three at 99.00. The order of the steps
 * matters, because the goods beyond the full groups are counted from the end of the lines.
 */
import { expect, test } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { balePrice, withNum, type BaleLine } from './baleCart'

const size = (goods_id: number, sku_id: number, price: string) => ({ ...noGoods, goods_id, sku_id, price })
/** "A" is another size of "a"; the price of "x" is hidden. */
const sizes = new Map([
  ['a', size(1, 11, '40.00')],
  ['A', size(1, 12, '60.00')],
  ['b', size(2, 21, '50.00')],
  ['x', size(3, 31, '')],
])

/** Chooses one after the other: "a2 b1" two of "a", then one of "b". */
const choose = (steps: string) =>
  [...steps.matchAll(/(\w)(\d)/g)].reduce<BaleLine[]>(
    (lines, [, name = '', num]) => withNum(lines, sizes.get(name) ?? noGoods, Number(num)),
    [],
  )

// In "a1 b2 A1", `withNum` puts "A" right behind "a", so the fourth piece is a "b": 9900 + 5000 =
// 14900. With "A" at the end it would be 15900.
test.each([
  ['nothing', '', 0],
  ['fewer goods than a group cost their own prices', 'a2', 8000],
  ['whole groups cost the price of the bale', 'a4 b2', 19800],
  ['beyond a group, the goods chosen last cost their own price', 'a2 b2', 14900],
  ['sizes of the same goods stay together', 'a1 b2 A1', 14900],
  ['goods that were taken out again cost nothing', 'a2 b2 a0', 10000],
  ['a new number replaces the old one', 'a5 b1 a2', 9900],
  ['a whole group has a price even if those of its goods are hidden', 'x3', 9900],
  ['beyond a group, a hidden price leaves no sum', 'x2', NaN],
])('the price of a bale: %s', (_, steps, cents) => {
  // `toBe` compares like `Object.is`, so the expected NaN matches; `===` would not.
  expect(balePrice({ price: '99.00', num: 3 }, choose(steps))).toBe(cents)
})
