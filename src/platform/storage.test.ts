import { afterEach, expect, test, vi } from 'vitest'
import { storage } from './storage'

afterEach(() => {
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
  storage.set('token', 'old')
  const spoilt = spoil()
  storage.set('token', 'new')
  expect(storage.get('token')).toBe('new')
  storage.remove('token')
  expect(storage.get('token')).toBeUndefined()
  spoilt.mockRestore()
})

test('malformed values count as absent', () => {
  localStorage.setItem('token', '{"broken')
  localStorage.setItem('userInfo', '[1]')
  expect([storage.get('token'), storage.get('userInfo')]).toEqual([undefined, undefined])
})
