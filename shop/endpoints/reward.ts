/*
 * Serves a fixed reward for registering, along with the switch that says it is in use.
 */
import type { RegisterReward } from '../../src/features/account/reward/contract.ts'
import { ok, type Handlers } from '../protocol.ts'

/**
 * A coupon fills either money or discount, according to its type, and leaves the other empty.
 */
const registerReward: RegisterReward = {
  point: 200,
  growth: 50,
  balance: '10',
  coupon_list: [
    { coupon_name: '新客满减券', at_least: '300', type: 'reward', discount: '', money: '30' },
    { coupon_name: '中成药折扣券', at_least: '100', type: 'discount', discount: '9.5', money: '' },
  ],
}

export const rewardEndpoints: Handlers = {
  '/memberregister/api/Config/Config': () => ok({ is_use: 1, value: registerReward }),
}
