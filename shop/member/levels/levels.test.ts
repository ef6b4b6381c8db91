// @vitest-environment node
import { expect, test } from 'vitest'
import { createShop } from '../../shop.ts'

test('each level brings its gift once, even if the growth is lost and regained', () => {
  const { state } = createShop()
  const customer = state.addMember({
    username: 'new',
    password: '',
    nickname: '',
    realname: '',
    mobile: '',
    role: 'customer',
  })
  const grow = (amount: number) =>
    state.wallets.book(customer, { account: 'growth', amount, from_type: 'memberconsume', type_tag: 0 })
  const before = state.wallets.of(customer).point
  // Past the second level into the third.
  grow(10_000)
  // One booking crosses the thresholds of 1000 and 10,000, so the points of both levels arrive
  // together. The two coupons below come from the third level alone.
  expect(state.wallets.of(customer).point - before).toBe(100 + 500)
  expect(state.coupons.usable(customer.member_id)).toHaveLength(2)
  // Falls below 10,000 and climbs back. The gift already booked for that level must block another.
  grow(-5000)
  grow(5000)
  expect(state.wallets.of(customer).point - before).toBe(100 + 500)
})
