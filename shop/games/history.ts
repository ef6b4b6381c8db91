import type { ShopState } from '../state.ts'
import { activities } from './activities.ts'
import { record } from './draws.ts'

/** What customers have won before the shop's start: each game a prize every few hours, the last one minutes ago. */
export function createGameHistory(shop: ShopState) {
  const customers = shop.members.filter(({ role }) => role === 'customer')
  const now = Math.floor(Date.now() / 1000)
  for (const activity of activities) {
    const prizes = activity.awards.filter(({ chance }) => chance)
    if (!prizes.length) continue
    for (let age = 9; age > 0; age--) {
      const member = customers[age % 3 ? (age * 3 + activity.id) % customers.length : 0]
      const award = prizes[(age * 5) % prizes.length]
      // Today's draws are left to everybody.
      if (member) record(shop, { activity, member, award, time: now - age * age * 7 * 3600 - 24 * 3600 })
    }
  }
}
