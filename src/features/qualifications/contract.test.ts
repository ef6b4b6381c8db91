/*
 * Checks two effects that requests have beyond their answer, with `fetch` stubbed. A success that
 * can alter prices must be noted as a change, so that goods loaded earlier count as old. A refusal
 * by a busy shop must reach the caller as a negative code.
 */
import { expect, test, vi } from 'vitest'
import { deleteAddress } from '@/features/address/contract'
import { changeMemberType, modifyRealname } from '@/features/member/contract'
import { wait } from '@/platform/wait'
import { hasChangedSince } from '@/services/changes'
import { request } from '@/services/request'
import { passQualification, rejectQualification, uploadQualifications } from './contract'

test.each([
  ['sent certificates', () => request(uploadQualifications, { qualifications: [] })],
  ['passed a certificate', () => request(passQualification, { id: 1, member_labels: '' })],
  ['rejected a certificate', () => request(rejectQualification, { id: 1, refuse_reason: '不清晰' })],
  ['changed the customer’s type', () => request(changeMemberType, { member_label_id: 4 })],
])('a user who has %s finds goods at the prices that apply from then on', async (_, send) => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 0, message: '' }))
  // The test before has just changed something.
  await wait(5)
  // Taken after the wait, so that a change noted by the former row lies before it and the first
  // check gives false.
  const before = Date.now()
  expect(hasChangedSince(before)).toBe(false)
  await send()
  expect(hasChangedSince(before)).toBe(true)
})

test.each([
  ['certificates', () => request(uploadQualifications, { qualifications: [] })],
  ['a verdict on a certificate', () => request(passQualification, { id: 1, member_labels: '' })],
  ['the customer’s type', () => request(changeMemberType, { member_label_id: 4 })],
  ['a name', () => request(modifyRealname, { realname: '周宁' })],
  ['a deleted address', () => request(deleteAddress, { id: 7 })],
])('what a busy shop has turned away isn’t reported as done: %s', async (_, send) => {
  // The 429 is in the body, while the response itself has the usual status 200. As a positive
  // number it would pass a check for `code >= 0`, so `request` has to hand back a negative one.
  vi.stubGlobal('fetch', async () => Response.json({ code: 429, message: 'Too Many Requests' }))
  expect((await send()).code).toBeLessThan(0)
})
