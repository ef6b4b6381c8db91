/*
 * Runs `cartQuantity` through a table of taps and typed numbers, comparing the new quantity and
 * the message. Each row gives the goods, the number already in the cart, the action, the expected
 * quantity and message, and what was typed.
 */
import { expect, test } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { cartQuantity, type CartAction } from './cartQuantity'

const goods = { ...noGoods, stock: 100 }
/**
 * Type 2 limits what a customer buys in all, type 1 what an order holds.
 */
const forEach = { ...goods, is_limit: 1, limit_type: 2, max_buy: 5 }
const forOrder = { ...goods, is_limit: 1, limit_type: 1, max_buy: 5, unit: '盒' }
const inPacks = { ...goods, min_buy: 3 }

// With packs of 3, a minus at 5 would leave 2, so it stops at 3, and the next one takes the goods
// out. A refused plus keeps the number as it was, even 50 with a stock of 36.
test.each<[string, typeof goods, number, CartAction, number, string?, number?]>([
  ['the first one', goods, 0, '+', 1],
  ['a first pack', inPacks, 0, '+', 3],
  ['the last pack', inPacks, 3, '-', 0],
  ['less than two packs', inPacks, 5, '-', 3],
  ['nothing in stock', { ...goods, stock: 0 }, 0, '+', 0, '库存不足'],
  ['less than a pack in stock', { ...inPacks, stock: 2 }, 0, 'add', 0, '库存不足'],
  ['sold out, in the popup', { ...goods, stock: 0 }, 0, 'add', 0, '商品已售罄'],
  ['more than the stock', { ...goods, stock: 36 }, 50, '+', 50, '库存不足'],
  ['all of the stock', { ...goods, stock: 4 }, 4, '+', 4, '库存不足'],
  ['up to the limit', forEach, 4, '+', 5],
  ['beyond the limit', forEach, 5, '+', 5, '该商品每人限购5件'],
  ['beyond the limit of an order', forOrder, 5, '+', 5, '该商品每次最多购买5盒'],
  ['bought before', { ...forEach, purchased_num: 2 }, 0, '+', 0, '该商品每人限购5件，您已购买了2件'],
  ['bought before, in the popup', { ...forEach, purchased_num: 2 }, 0, 'add', 1],
  ['typed beyond the limit', forEach, 1, 'input', 5, '该商品每人限购5件', 80],
  ['typed between two packs', inPacks, 6, 'input', 10, '', 10],
  ['typed less than a pack', inPacks, 6, 'input', 3, '该商品3件起售', 2],
  ['typed nothing', goods, 4, 'input', 1, '', 0],
])('%s', (_case, item, num, action, quantity, message = '', typed = 0) => {
  const change = cartQuantity(item, num, action, typed)
  // Some results have no message at all, and the default makes them equal to an empty one.
  expect({ message: '', ...change }).toEqual({ quantity, message })
})
