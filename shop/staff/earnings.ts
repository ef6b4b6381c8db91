import type { Member } from '../account/members.ts'
import type { ShopState } from '../state.ts'
import { earnedWith, salesOf } from './sales.ts'
import { rewardsOf } from './tasks.ts'

/** What a salesman has earned so far, in cents. */
export function earningsOf(shop: ShopState, staff: Member) {
  const commission = earnedWith(shop, staff, salesOf(shop, staff))
  const reward = rewardsOf(shop, staff).reduce((sum, { task }) => sum + task.reward, 0)
  return { commission, reward }
}
