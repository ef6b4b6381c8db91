/*
 * Runs the coupon block against a stubbed shop. The fetch stub tells the two requests apart by
 * their address: one that contains “receive” claims a coupon, and any other gets the list. The
 * tests read the label of each button, which joins the action and the coupon's name.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import DiyCoupon from './diy-coupon.vue'

/**
 * The first is used up, with 10 of 10 taken, and must not show. The second has one left. A count
 * of -1 sets no limit, so 500 taken don't matter. The last has `useState` 1 and offers its use
 * straight away.
 */
const list = [
  { coupon_type_id: 1, coupon_name: '满减券', count: 10, lead_count: 10 },
  { coupon_type_id: 2, coupon_name: '饮片券', count: 10, lead_count: 9 },
  { coupon_type_id: 3, coupon_name: '器械券', count: -1, lead_count: 500 },
  { coupon_type_id: 4, coupon_name: '新客券', count: 10, useState: 1 },
]

test.each([
  ['has it now', 1, '去使用 器械券'],
  ['came too late', 0, '已抢光 器械券'],
])('of the coupons that are left, the tapped one says that the customer %s', async (_, is_exist, text) => {
  renewToken('abc')
  const received = vi.fn()
  vi.stubGlobal('fetch', (address: string, { body }: { body?: string }) => {
    if (!address.includes('receive')) return Promise.resolve(Response.json({ code: 0, data: { list } }))
    received(new URLSearchParams(body).get('coupon_type_id'))
    return Promise.resolve(Response.json({ code: 0, data: { is_exist } }))
  })
  const page = mount(DiyCoupon, { value: readAs({ couponCount: 6 }, blockSettings.Coupon) })
  const buttons = () => [...page.querySelectorAll<HTMLElement>('article button')]
  const names = () => buttons().map(({ ariaLabel }) => ariaLabel)
  await expect.poll(names).toEqual(['领取 饮片券', '领取 器械券', '去使用 新客券'])
  // Index 1 is the second coupon that shows, the one with id 3, because the used-up one has no
  // button.
  buttons()[1]?.click()
  await expect.poll(() => received.mock.calls).toEqual([['3']])
  await expect.poll(names).toEqual(['领取 饮片券', text, '去使用 新客券'])
})

test('the last coupon that is left still shows', async () => {
  const data = { list: list.slice(0, 2) }
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data })))
  const page = mount(DiyCoupon, { value: readAs({ couponCount: 6 }, blockSettings.Coupon) })
  await expect.poll(() => page.querySelector('article button')?.ariaLabel).toBe('领取 饮片券')
})
