/*
 * Mounts the strip of figures with different props and compares balance, points and coupons in
 * that order.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noMember } from '@/features/member/contract'
import AssetStrip from './AssetStrip.vue'

/** The figures, in display order. */
function read(props: { member?: object; coupons?: number }) {
  const page = mount(AssetStrip, props)
  return [...page.querySelectorAll('strong')].map(({ textContent }) => textContent)
}

test('both balances count, and coupons that aren’t counted yet aren’t shown as none', () => {
  const member = { ...noMember, balance: '100.10', balance_money: '9.20', point: 120.5 }
  // The balance is 100.10 + 9.20 = 109.30, and half a point is cut off. An empty balance adds
  // nothing, leaving 9.20. Missing coupons read – for a member, but 0 without one.
  expect(read({ member, coupons: 3 })).toEqual(['109.30', '120', '3'])
  expect(read({ member: { ...member, balance: '' } })).toEqual(['9.20', '120', '–'])
  expect(read({})).toEqual(['0.00', '0', '0'])
})
