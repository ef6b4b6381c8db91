import type { ShopState } from '../../state.ts'
import type { Member } from '../members.ts'
import { registerReward } from '../seed.ts'
import { grant } from './grant.ts'

/** Gives the coupons for registering. The rest of the reward is in a new customer's wallet from the start. */
export const giveRegisterCoupons = (shop: ShopState, member: Member) =>
  grant(shop, member, { coupons: registerReward.coupons }, { from_type: 'memberregister', type_tag: 0 })
