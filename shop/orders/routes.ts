import { checkIsVerifier, orderCounts } from '../../src/features/member/contract.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

export const orderRoutes = [
  on(orderCounts, ({ member, shop }) => ok(shop.orders.countsOf(member()))),
  on(checkIsVerifier, ({ member }) => {
    member()
    throw new Refusal('非核销员无此权限')
  }),
]
