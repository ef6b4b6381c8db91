/*
 * Checks that stored values outlive a full or blocked localStorage in memory, that malformed ones
 * read as absent, and where the two age limits lie.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { isHalfDayOld, isMonthOld, stored, storedKeys } from './storage'

const token = stored('token', '')

afterEach(() => {
  // The mocks go first, because a test that fails early may leave a localStorage that throws, and
  // then clear() would throw too.
  vi.restoreAllMocks()
  localStorage.clear()
})

const fail = () => {
  throw new DOMException()
}

test.each([
  ['full', () => vi.spyOn(Storage.prototype, 'setItem').mockImplementation(fail)],
  ['blocked', () => vi.spyOn(window, 'localStorage', 'get').mockImplementation(fail)],
])('with %s storage a login lasts until the app is closed', (_, spoil) => {
  token.set('old')
  const spoilt = spoil()
  // The failed write lands in the map in memory, which `get` and `storedKeys` consult before
  // localStorage.
  token.set('new')
  expect(token.get()).toBe('new')
  expect(storedKeys()).toContain('token')
  // Clearing localStorage doesn't empty that map, so the value has to be removed here or it would
  // reach later tests.
  token.remove()
  expect(token.get()).toBeUndefined()
  spoilt.mockRestore()
})

test('malformed values count as absent', () => {
  localStorage.setItem('token', '{"broken')
  localStorage.setItem('words', '"text"')
  localStorage.setItem('history', '["a",{},"b"]')
  // Text where the example is a list counts as absent as a whole, while a list only loses the
  // entries that don't fit, here `{}`.
  const values = [token, stored('words', ['']), stored('history', [''])].map((value) => value.get())
  expect(values).toEqual([undefined, undefined, ['a', 'b']])
})

test.each([
  [11, false, false],
  [13, true, false],
  [29 * 24, true, false],
  [31 * 24, true, true],
])('what was kept %d hours ago is half a day old: %s, a month: %s', (hours, isDays, isMonths) => {
  const kept = { time: Date.now() - hours * 3_600_000 }
  expect([isHalfDayOld(kept), isMonthOld(kept)]).toEqual([isDays, isMonths])
})

test('when the storage is full, the old value doesn’t come back at the next start, and later values are stored again', () => {
  token.set('old')
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(fail)
  token.set('unsaved')
  full.mockRestore()
  expect(localStorage.getItem('token')).toBeNull()
  token.set('new')
  expect([token.get(), localStorage.getItem('token')]).toEqual(['new', '"new"'])
})
