import { distributionDetail } from '../../src/features/goods/detailContract.ts'
import { fenxiaoBasics } from '../../src/features/member/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import { skuOf } from '../catalogue/catalogue.ts'
import { rightTo, viewerOf } from '../goods/viewer.ts'
import { ok, on } from '../protocol.ts'

/** The part of the price that a distributor earns. */
const commissionRate = 0.03

export const distributionRoutes = [
  on(fenxiaoBasics, () => ok({ level: 0 })),

  on(distributionDetail, (call) => {
    call.member()
    const sku = skuOf(call.fields.sku_id)
    if (!sku || !rightTo(sku.goods, viewerOf(call)).view_price) return ok(null)
    const commission_money = formatCents(Math.round(sku.price * commissionRate))
    return ok({ words_account: '推广佣金', commission_money, is_commission_money: 1 })
  }),
]
