/*
 * Answers the requests of members who want to become distributors: how their application stands,
 * who invited them, what is required, the agreement, and the application itself. This code tidies
 * and checks the fields; whether the member may apply is left to `apply`, which throws its own
 * refusals.
 */
import * as contract from '../../src/features/distribution/applicationContract.ts'
import { isMobile } from '../../src/ui/form/formValidator.ts'
import { fenxiaoAgreement } from '../account/agreements.ts'
import { goodsNamed, mainSku } from '../catalogue/catalogue.ts'
import { recordOf } from '../goods/records.ts'
import { viewerOf } from '../goods/viewer.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { applicationOf, apply } from './applications.ts'

const statuses = { waiting: 1, accepted: 2, refused: -1 }

export const applicationRoutes = [
  on(contract.applicationStatus, ({ shop, member }) => {
    // This comes before the application is looked up, so a distributor who never applied reads as
    // accepted too.
    if (shop.distribution.of(member())) return ok({ status: statuses.accepted })
    const application = applicationOf(shop, member())
    return ok(application && { status: statuses[application.status] })
  }),
  on(contract.fenxiaoInviter, ({ shop, member }) => {
    const inviter = shop.distribution.superiorOf(member())
    return ok(inviter && { fenxiao_name: inviter.fenxiao_name })
  }),

  on(contract.fenxiaoConditions, (call) => {
    const { fenxiao_condition, consume_count, consume_money, goods } = call.shop.distribution.settings
    // consume_money is kept in yuan, so it needs no conversion from cents: 500 becomes 500.00.
    return ok({
      fenxiao_condition,
      consume_count: String(consume_count),
      consume_money: consume_money.toFixed(2),
      goods_list: goods.map((name) => recordOf(mainSku(goodsNamed(name)), viewerOf(call))),
    })
  }),
  on(contract.fenxiaoAgreement, ({ shop }) =>
    ok({
      agreement: { is_agreement: shop.distribution.settings.is_agreement ? '1' : '0', img: '' },
      document: fenxiaoAgreement,
    }),
  ),

  on(contract.applyForFenxiao, ({ shop, member, fields }) => {
    const { mobile = '', introduction = '', age = '', marriage_status = '', certificate = '' } = fields
    // Trimming before the cut keeps leading spaces from using up the 30 characters. A name of
    // spaces alone ends up empty and is refused.
    const fenxiao_name = fields.fenxiao_name?.trim().slice(0, 30)
    if (!fenxiao_name) throw new Refusal('请输入名称')
    if (!isMobile(mobile)) throw new Refusal('请输入正确的手机号')
    // The certificate is optional, but one that is given must be among the shop's uploads.
    if (certificate && !shop.uploads.has(certificate)) throw new Refusal('请重新上传证件照')
    const details = { mobile, introduction, age, marriage_status, certificate }
    apply(shop, { member: member(), fenxiao_name, ...details })
    return ok(true)
  }),
]
