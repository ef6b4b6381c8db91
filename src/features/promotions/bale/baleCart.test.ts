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

test.each([
  ['nothing', '', 0],
  ['less than a group at the goods’ own prices', 'a2', 8000],
  ['groups at the price of the bale', 'a4 b2', 19800],
  ['beyond a group what was chosen last', 'a2 b2', 14900],
  ['the sizes of a goods item next to each other', 'a1 b2 A1', 14900],
  ['the rest when something is taken out again', 'a2 b2 a0', 10000],
  ['a new number instead of the old one', 'a5 b1 a2', 9900],
  ['a whole group of goods whose prices are hidden', 'x3', 9900],
  ['no sum with a hidden price', 'x2', NaN],
])('the price of a bale: %s', (_, steps, cents) => {
  expect(balePrice({ price: '99.00', num: 3 }, choose(steps))).toBe(cents)
})
