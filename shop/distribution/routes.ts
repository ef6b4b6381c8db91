import { fenxiaoWords } from '../../src/features/distribution/contract.ts'
import { distributionDetail } from '../../src/features/goods/detailContract.ts'
import { fenxiaoBasics } from '../../src/features/member/contract.ts'
import { skuOf } from '../catalogue/catalogue.ts'
import { viewerOf } from '../goods/viewer.ts'
import { ok, on } from '../protocol.ts'
import { commissionOf, distributionGoodsRoutes } from './goods.ts'

export const distributionRoutes = [
  on(fenxiaoBasics, () => ok({ level: 0 })),
  on(fenxiaoWords, ({ shop }) => ok(shop.fenxiaoWords)),

  on(distributionDetail, (call) => {
    call.member()
    const sku = skuOf(call.fields.sku_id)
    const commission_money = sku && commissionOf(sku, viewerOf(call))
    return ok(
      commission_money ? { words_account: '推广佣金', commission_money, is_commission_money: 1 } : null,
    )
  }),

  ...distributionGoodsRoutes,
]
