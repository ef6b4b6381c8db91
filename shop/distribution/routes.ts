import { fenxiaoTeam, fenxiaoWords } from '../../src/features/distribution/contract.ts'
import { distributionDetail } from '../../src/features/goods/detailContract.ts'
import { fenxiaoBasics } from '../../src/features/member/contract.ts'
import { skuOf } from '../catalogue/catalogue.ts'
import { viewerOf } from '../goods/viewer.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { accountRoutes } from './accountRoutes.ts'
import { applicationRoutes } from './applicationRoutes.ts'
import { centreRoutes } from './centreRoutes.ts'
import { commissionOf, distributionGoodsRoutes } from './goods.ts'
import { teamMemberRecord, teamOf } from './team.ts'

export const distributionRoutes = [
  on(fenxiaoBasics, ({ shop }) => ok(shop.distribution.settings)),
  on(fenxiaoWords, ({ shop }) => ok(shop.fenxiaoWords)),

  on(fenxiaoTeam, ({ shop, member, fields }) => {
    const team = teamOf(shop, member(), Number(fields.level) || 0)
    const { list, ...counts } = pageOf(team, fields)
    return ok({ ...counts, list: list.map((customer) => teamMemberRecord(shop, customer)) })
  }),

  on(distributionDetail, (call) => {
    call.member()
    const sku = skuOf(call.fields.sku_id)
    const commission_money = sku && commissionOf(sku, viewerOf(call))
    return ok(
      commission_money ? { words_account: '推广佣金', commission_money, is_commission_money: 1 } : null,
    )
  }),

  ...centreRoutes,
  ...applicationRoutes,
  ...accountRoutes,
  ...distributionGoodsRoutes,
]
