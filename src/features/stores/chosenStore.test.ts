import { expect, onTestFinished, test } from 'vitest'
import { hasChangedSince } from '@/services/changes'
import { chooseStore, chosenStore } from './chosenStore'
import { noStore } from './contract'

test('lists of goods load again once the customer has chosen a store, as they show its stock', () => {
  onTestFinished(chosenStore.remove)
  const now = Date.now()
  chooseStore({ ...noStore, store_id: 2 })
  expect(hasChangedSince(now)).toBe(true)
})
