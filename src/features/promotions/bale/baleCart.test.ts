import { expect, test } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { balePrice, withNum, type BaleLine } from './baleCart'

const size = (goods_id: number, sku_id: number, price: string) => ({ ...noGoods, goods_id, sku_id, price })
const a = size(1, 11, '40.00')
const largeA = size(1, 12, '60.00')
const b = size(2, 21, '50.00')
const hidden = size(3, 31, '')

const choose = (...steps: [typeof a, number][]) =>
  steps.reduce<BaleLine[]>((lines, [sku, num]) => withNum(lines, sku, num), [])

test.each<[string, [typeof a, number][], number]>([
  ['nothing', [], 0],
  ['less than a group at the goods’ own prices', [[a, 2]], 8000],
  ['groups at the price of the bale', [[a, 4], [b, 2]], 19800], // prettier-ignore
  ['beyond a group what was chosen last', [[a, 2], [b, 2]], 14900], // prettier-ignore
  ['the sizes of a goods item next to each other', [[a, 1], [b, 2], [largeA, 1]], 14900], // prettier-ignore
  ['the rest when something is taken out again', [[a, 2], [b, 2], [a, 0]], 10000], // prettier-ignore
  ['a new number instead of the old one', [[a, 5], [b, 1], [a, 2]], 9900], // prettier-ignore
  ['a whole group of goods whose prices are hidden', [[hidden, 3]], 9900],
  ['no sum with a hidden price', [[hidden, 2]], NaN],
])('a bale counts %s', (_, steps, cents) => {
  expect(balePrice({ price: '99.00', num: 3 }, choose(...steps))).toBe(cents)
})
