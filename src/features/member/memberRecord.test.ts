/*
 * Stubs `fetch` and checks what `requestMember` returns and what `knownMember` then holds: a
 * password reduced to 0 or 1, and no member from an earlier login.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { beginLogin, endLogin } from '@/services/session'
import { knownMember, requestMember } from './memberRecord'

const answer = (data: object) =>
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ code: 0, data })))

afterEach(() => {
  vi.unstubAllGlobals()
  endLogin()
})

// Text that isn't a number becomes NaN, which doesn't equal 0, so it is kept as 1.
test.each([
  ['0', 0],
  ['', 0],
  ['1', 1],
  ['$2y$10$N9qo8uLOickgx2ZMRZoMye', 1],
  ['48693152', 1],
])('the password %o is only kept as 0 or 1', async (password, kept) => {
  beginLogin('token')
  answer({ member_id: 7, password })
  expect((await requestMember()).data?.password).toBe(kept)
  expect(knownMember()).toMatchObject({ member_id: 7, password: kept })
})

test('a late answer doesn’t bring back the member who has left', async () => {
  beginLogin('token')
  answer({ member_id: 7 })
  // Not awaited yet: the request must note its user before the login changes.
  const late = requestMember()
  endLogin()
  beginLogin('other')
  await late
  expect(knownMember()).toBeUndefined()
})
