import { rewardInviter } from '../account/reward/referrals.ts'
import type { ShopState } from '../state.ts'
import { signIn } from './signIns.ts'

const day = 24 * 3600

/** Who has registered on an invitation by the customer with the id 101, with the days since then. */
const friends: [nickname: string, age: number][] = [
  ['安和堂药店', 160],
  ['福寿康大药房', 131],
  ['城南中医门诊部', 98],
  ['仁济药房', 74],
  ['同心堂药店', 46],
  ['万和诊所', 21],
  ['春晖大药房', 4],
]

/** What the first customer and his salesman have done for rewards before the shop's start. */
export function createRewardHistory(shop: ShopState) {
  const customer = shop.members.find(({ member_id }) => member_id === 101)
  const salesman = shop.members.find(({ member_id }) => member_id === 15)
  if (!customer) return
  const now = Math.floor(Date.now() / 1000)
  for (const [nickname, age] of friends) {
    rewardInviter(shop, customer, { nickname, headimg: `upload/head/${nickname}.png` }, now - age * day)
  }
  // Today's sign-in is left for him, and brings more than the others.
  for (let age = 6; age > 0; age--) signIn(shop, customer, now - age * day)
  for (let age = 12; salesman && age > 0; age--) signIn(shop, salesman, now - age * day)
}
