/*
 * Checks that choosing a store marks shown data as changed, and that a stored position counts only
 * when both coordinates are non-zero. Each test removes what it stored.
 */
import { expect, onTestFinished, test } from 'vitest'
import { hasChangedSince } from '@/services/changes'
import { chooseStore, chosenStore, ownLocation } from './chosenStore'
import { noStore } from './contract'

test('lists of goods load again once the customer has chosen a store, as they show its stock', () => {
  onTestFinished(chosenStore.remove)
  // Taken before the choice, since the question is whether something has changed after this
  // moment.
  const now = Date.now()
  chooseStore({ ...noStore, store_id: 2 })
  expect(hasChangedSince(now)).toBe(true)
})

test.each([
  [
    { latitude: 30.25, longitude: 120.19 },
    { latitude: 30.25, longitude: 120.19 },
  ],
  // Stores would be thousands of kilometres away.
  [{ latitude: 0, longitude: 0 }, undefined],
  [undefined, undefined],
])('with %j on the phone, the shop hears that the customer is at %j', (place, told) => {
  onTestFinished(() => localStorage.removeItem('location'))
  if (place) localStorage.setItem('location', JSON.stringify(place))
  expect(ownLocation.get()).toEqual(told)
})
