/*
 * Joins the route lists of the workbench and adds two routes about the customer whom the calling
 * salesman is serving. Both find that customer through `customerOf`. A member keeps the name of a
 * customer type while the app sends its id, so both routes translate between the two with
 * `customerTypes`.
 */
import { changeMemberType } from '../../src/features/member/contract.ts'
import { boundCustomer } from '../../src/features/served/contract.ts'
import { customerTypes } from '../account/seed.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { activityRoutes } from './activityRoutes.ts'
import { agentRoutes } from './agentRoutes.ts'
import { centreRoutes } from './centreRoutes.ts'
import { commissionRoutes } from './commissionRoutes.ts'
import { orderRoutes } from './orderRoutes.ts'
import { peopleRoutes } from './peopleRoutes.ts'
import { saleStatisticsRoute } from './saleStatistics.ts'
import { stockoutRoutes } from './stockoutRoutes.ts'
import { taskRoutes } from './taskRoutes.ts'
import { totalRoutes } from './totalRoutes.ts'
import { varietyRoute } from './variety.ts'
import { withdrawalRoutes } from './withdrawalRoutes.ts'

export const staffRoutes = [
  ...activityRoutes,
  ...agentRoutes,
  ...centreRoutes,
  ...commissionRoutes,
  ...orderRoutes,
  ...peopleRoutes,
  saleStatisticsRoute,
  ...stockoutRoutes,
  ...taskRoutes,
  ...totalRoutes,
  varietyRoute,
  ...withdrawalRoutes,

  on(boundCustomer, ({ salesman, shop }) => {
    // A salesman who isn't bound to a customer gets null here as a normal answer, whereas changing
    // the type below is refused.
    const customer = shop.staff.customerOf(salesman())
    if (!customer) return ok(null)
    const { username, nickname, member_label_name = '' } = customer
    // A name that matches no type leaves `member_label` undefined.
    const type = customerTypes.find(({ label_name }) => label_name === member_label_name)
    return ok({
      cusMember: {
        username,
        nickname,
        balance_money: shop.wallets.of(customer).balance_money,
        employeename: shop.staff.clerk.employeename,
        member_label: type?.label_id,
        member_label_name,
      },
    })
  }),

  on(changeMemberType, ({ fields, salesman, shop }) => {
    const customer = shop.staff.customerOf(salesman())
    if (!customer) throw new Refusal('请先绑定客户')
    // The field holds text, so the numeric ids are turned into text before comparing.
    const type = customerTypes.find(({ label_id }) => String(label_id) === fields.member_label_id)
    if (!type) throw new Refusal('客户类型不存在')
    // `customerOf` returns the shop's own member object, so the next `boundCustomer` call shows
    // the new type.
    customer.member_label_name = type.label_name
    return ok(null, { message: '修改成功' })
  }),
]
