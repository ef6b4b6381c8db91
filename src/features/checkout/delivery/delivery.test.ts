/*
 * Checks which way of delivery and which store an order gets from the offered ways, the customer's
 * earlier choice and two remembered values, `lastDelivery` and `chosenStore`. Both values outlast
 * a test, so they are removed after each.
 */
import { afterEach, expect, test } from 'vitest'
import { chosenStore } from '@/features/stores/chosenStore'
import { noStore } from '@/features/stores/contract'
import { deliveryBy, firstDelivery, lastDelivery, storesOf } from './delivery'

const near = { ...noStore, store_id: 1 }
const own = { ...noStore, store_id: 2 }
const express = { name: 'express', title: '快递配送', store_id: 0, store_list: undefined }
/**
 * With `store_id` 0, the store chosen in the app has no say, even if it is in the list; tests set
 * 2 or 3 to give it one.
 */
const store = { name: 'store', title: '门店自提', store_id: 0, store_list: [near, own] }

afterEach(() => {
  lastDelivery.remove()
  chosenStore.remove()
})

test.each([
  ['the first way of delivery', [express, store], '', { delivery_type: 'express', store_id: 0 }],
  ['the way used last', [express, store], 'store', { delivery_type: 'store', store_id: 1 }],
  ['the first way if the last isn’t offered', [express, store], 'local', { delivery_type: 'express' }],
  [
    'the way used last, with the store of the first',
    [store, express],
    'express',
    { delivery_type: 'express', store_id: 1 },
  ],
  ['none', [], 'store', {}],
])('an order begins with %s', (_, types, last, delivery) => {
  // An empty name leaves nothing remembered, as for a customer's first order.
  if (last) lastDelivery.set({ name: last, title: '' })
  expect(firstDelivery(types)).toMatchObject(delivery)
})

test('the customer’s choice for an order stays while it is offered', () => {
  lastDelivery.set({ name: 'express', title: '' })
  const chosen = { delivery_type: 'store', store_id: 2 }
  expect(firstDelivery([express, store], chosen)).toMatchObject(chosen)
  // Store 2 is no longer in the list, so the order falls back to store 1. Without any pickup,
  // below, it falls back to 0.
  expect(firstDelivery([{ ...store, store_list: [near] }], chosen)).toMatchObject({ store_id: 1 })
  expect(firstDelivery([express], chosen)).toMatchObject({ delivery_type: 'express', store_id: 0 })
})

test('the store chosen in the app comes first if the order offers it, and a store chosen for the order stays', () => {
  chosenStore.set(own)
  expect(deliveryBy(store)).toMatchObject({ store_id: 1 })
  expect(deliveryBy({ ...store, store_id: 2 })).toMatchObject({ store_id: 2 })
  expect(deliveryBy({ ...store, store_id: 2 }, { store_id: 1 })).toMatchObject({ store_id: 1 })
})

test('the customer can also choose the store chosen in the app if it isn’t among those near by', () => {
  const idsOf = (store_id: number) => storesOf({ ...store, store_id }).map((each) => each.store_id)
  chosenStore.set({ ...noStore, store_id: 3 })
  expect(idsOf(3)).toEqual([3, 1, 2])
  // The order can't be picked up there.
  expect(idsOf(1)).toEqual([1, 2])
  chosenStore.set(own)
  // Store 2 is in the list already, so it is neither added again nor moved to the front.
  expect(idsOf(2)).toEqual([1, 2])
})
