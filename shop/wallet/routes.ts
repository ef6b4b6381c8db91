import { couponCount, firstCard, signStatus, withdrawConfig } from '../../src/features/member/contract.ts'
import { ok, on } from '../protocol.ts'

export const walletRoutes = [
  on(couponCount, ({ member, shop }) => ok(shop.wallets.of(member()).coupons)),
  on(firstCard, ({ member }) => ok(member().role === 'customer' ? { level_name: '黑金会员卡' } : null)),
  on(signStatus, () => ok({ is_use: 1 })),
  on(withdrawConfig, () => ok({ is_use: 1 })),
]
