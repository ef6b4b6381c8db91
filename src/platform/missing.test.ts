import { expect, test, vi } from 'vitest'

test('the oldest phones get the functions that they lack', async () => {
  /** The lists of such a phone. */
  class OldList extends Array<unknown> {}
  Object.setPrototypeOf(OldList.prototype, null)
  vi.stubGlobal('CSS', { supports: () => true })
  vi.stubGlobal('Array', OldList)
  await import('./missing')
  vi.unstubAllGlobals()
  const { at, findLast, findLastIndex } = OldList.prototype
  const list = [3, 4, 5, 6]
  expect([0, -1, 1.5, 4, -5].map((place) => at.call(list, place))).toEqual([3, 6, 4, undefined, undefined])
  const isOdd = (number: unknown) => Number(number) % 2
  expect([findLast.call(list, isOdd), findLastIndex.call(list, isOdd)]).toEqual([5, 2])
  expect(findLastIndex.call(list, () => false)).toBe(-1)
})
