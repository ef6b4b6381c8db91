import type { ShopState } from '../state.ts'
import { accountOf } from './account.ts'
import { decideOn, withdraw } from './withdrawals.ts'

const day = 86_400

/** How many days ago distributors asked for all of their commission, and what became of it. */
const asked = [
  [95, 'paid'],
  [64, 'refused'],
  [62, 'paid'],
  [33, 'applied'],
] as const

export function createDistributionHistory(shop: ShopState) {
  const { distributors, settings } = shop.distribution
  for (const distributor of distributors) {
    for (const [age, status] of asked) {
      const time = Math.floor(Date.now() / 1000) - age * day
      const { available } = accountOf(shop, distributor, time)
      if (available < settings.withdraw * 100) continue
      const withdrawal = withdraw(shop, distributor, available, time)
      if (status !== 'applied') decideOn(shop, withdrawal, status === 'paid', time + day)
    }
  }
}
