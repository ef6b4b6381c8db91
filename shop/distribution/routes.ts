import { fenxiaoWords } from '../../src/features/distribution/contract.ts'
import { distributionDetail } from '../../src/features/goods/detailContract.ts'
import { fenxiaoBasics } from '../../src/features/member/contract.ts'
import { skuOf } from '../catalogue/catalogue.ts'
import { ok, on } from '../protocol.ts'
import { accountRoutes } from './accountRoutes.ts'
import { applicationRoutes } from './applicationRoutes.ts'
import { assetRoute } from './assets.ts'
import { centreRoutes } from './centreRoutes.ts'
import { commissionOf, distributionGoodsRoutes } from './goods.ts'
import { orderRoutes } from './orderRoutes.ts'
import { teamRoutes } from './teamRoutes.ts'

export const distributionRoutes = [
  on(fenxiaoBasics, ({ shop }) => ok(shop.distribution.settings)),
  on(fenxiaoWords, ({ shop }) => ok(shop.fenxiaoWords)),

  on(distributionDetail, (call) => {
    call.member()
    const sku = skuOf(call.fields.sku_id)
    const commission_money = sku && commissionOf(sku, call)
    return ok(
      commission_money ? { words_account: '推广佣金', commission_money, is_commission_money: 1 } : null,
    )
  }),

  assetRoute,
  ...centreRoutes,
  ...applicationRoutes,
  ...accountRoutes,
  ...orderRoutes,
  ...teamRoutes,
  ...distributionGoodsRoutes,
]
