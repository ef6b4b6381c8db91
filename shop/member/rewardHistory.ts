import { rewardInviter } from '../account/reward/referrals.ts'
import type { ShopState } from '../state.ts'
import { signIn } from './signIns.ts'

const day = 24 * 3600

/** Customers who registered on the invitation of customer 101, and how many days ago. */
const friends: [nickname: string, age: number][] = [
  ['安和堂药店', 160],
  ['福寿康大药房', 131],
  ['城南中医门诊部', 98],
  ['仁济药房', 74],
  ['同心堂药店', 46],
  ['万和诊所', 21],
  ['春晖大药房', 4],
]

/** The rewards that customer 101 and salesman 15 earned before the shop started. */
export function createRewardHistory(shop: ShopState) {
  const customer = shop.members.find(({ member_id }) => member_id === 101)
  const salesman = shop.members.find(({ member_id }) => member_id === 15)
  if (!customer) return
  const now = Math.floor(Date.now() / 1000)
  for (const [nickname, age] of friends) {
    rewardInviter(shop, customer, { nickname, headimg: `upload/head/${nickname}.png` }, now - age * day)
  }
  // Today's sign-in is left to the customer. It is the seventh in a row and brings more than the others.
  for (let age = 6; age > 0; age--) signIn(shop, customer, now - age * day)
  for (let age = 12; salesman && age > 0; age--) signIn(shop, salesman, now - age * day)
}
