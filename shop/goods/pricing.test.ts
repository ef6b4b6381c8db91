/*
 * Checks by tables of cases how an amount is split between reduced and full-price units, and what
 * a customer is told about a quantity. A case names only the fields that differ from a base, which
 * the test fills in.
 */
import { expect, test } from 'vitest'
import { amountOf, checkQuantity, type QuantityRules, type Terms } from './pricing'

const special = { kind: 'discount' as const, price: 800, from: 1, limit: 0, multiple: 1 }
const steps = [
  { from: 1, price: 1000, limit: 0 },
  { from: 10, price: 800, limit: 20 },
]

// The full price is 1000. With a limit of 3, 5 units cost 3 × 800 + 2 × 1000 = 4400. With
// multiples of 2 and a limit of 5, only 4 of 8 units are reduced: 3200 + 4000 = 7200.
test.each<[string, Partial<Terms>, num: number, amount: number]>([
  ['the full price', {}, 3, 3000],
  ['a member price', { memberPrice: 900 }, 3, 2700],
  ['a special price', { special }, 3, 2400],
  ['a special price not reached', { special: { ...special, from: 2 } }, 1, 1000],
  ['more units than a special price allows', { special: { ...special, from: 2, limit: 3 } }, 5, 4400],
  ['a special price for multiples of 3', { special: { ...special, multiple: 3 } }, 7, 5800],
  ['fewer units than one multiple', { special: { ...special, multiple: 3 } }, 2, 2000],
  ['a limit between two multiples', { special: { ...special, multiple: 2, limit: 5 } }, 8, 7200],
  ['the first wholesale step', { steps }, 5, 5000],
  ['more units than a wholesale step allows', { steps }, 25, 21000],
  ['no wholesale step yet', { steps: steps.slice(1) }, 9, 9000],
])('charges for %s', (_, terms, num, amount) => {
  expect(amountOf({ price: 1000, ...terms }, num)).toBe(amount)
})

// The last number is the quantity offered instead, in whole packs: a limit of 15 with packs of 10
// leaves 10. Taking the entire stock of 25 is allowed although it isn't a multiple of 10.
test.each<[Partial<QuantityRules>, num: number, message: string | undefined, possible?: number]>([
  [{}, 40, undefined],
  [{}, 41, '库存不足', 40],
  [{ stock: 0 }, 1, '库存不足', 0],
  [{ pack: 10 }, 20, undefined],
  [{ pack: 10 }, 5, '该商品10盒起售', 10],
  [{ pack: 10 }, 25, '该商品须按10盒的倍数购买', 20],
  [{ pack: 10, stock: 25 }, 25, undefined],
  [{ pack: 10, stock: 8 }, 10, '库存不足', 0],
  [{ perOrder: 5 }, 6, '该商品每次最多购买5盒', 5],
  [{ perCustomer: 5, purchased: 3 }, 3, '该商品每人限购5盒，您已购买了3盒', 2],
  [{ perCustomer: 5, purchased: 7 }, 1, '该商品每人限购5盒，您已购买了7盒', 0],
  [{ perCustomer: 15, pack: 10 }, 20, '该商品每人限购15盒', 10],
  [{ perOrder: 5, beside: 4 }, 2, '该商品每次最多购买5盒', 1],
])('with %j, a customer who wants %i is told: %s', (given, num, message, possible) => {
  const rules = { unit: '盒', stock: 40, pack: 1, perOrder: 0, perCustomer: 0, purchased: 0, ...given }
  // An allowed quantity has no message, so this expects undefined.
  expect(checkQuantity(rules, num)).toEqual(message && { message, possible })
})
