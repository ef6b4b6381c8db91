/*
 * Serves the member centre: layout, switches, counts, card and business scopes, plus the
 * salesman's view of his bound customer. Some answers are fixed, others are worked out from the
 * member who asks. The salesman calls reach a customer only through shop.boundCustomer.
 */
import { ok, type Handlers } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { qualificationWarnings } from '../qualificationWarnings.ts'
import { clerk, memberIndexLayout, standingOf } from '../seed/memberCentre.ts'
import { businessScopes } from '../seed/qualifications.ts'
import { labels } from '../seed/registration.ts'

/**
 * The scopes come grouped; one flat list lets them be looked up by type_id without knowing the
 * group.
 */
const scopes = Object.values(businessScopes).flat()

export const memberCentreEndpoints: Handlers = {
  '/api/diyview/memberindex': ({ visitor }) => ok(memberIndexLayout(visitor?.role)),
  '/api/goodsevaluate/config': () => ok({ evaluate_audit: 1, evaluate_show: 1, evaluate_status: 1 }),
  '/api/membersignin/getSignStatus': () => ok({ is_use: 1 }),
  '/api/memberwithdraw/config': () => ok({ is_use: 1 }),
  '/fenxiao/api/config/basics': () => ok({ level: 0 }),
  '/api/MemberLabel/lists': () => ok(labels),

  '/api/order/num': ({ member }) => ok(standingOf(member()).orders),
  '/coupon/api/coupon/num': ({ member }) => ok(standingOf(member()).coupons),
  '/api/verify/checkisverifier': ({ member }) => {
    // The result is dropped. The call stands first so that a refusal of its own comes before the
    // one below.
    member()
    throw new Refusal('非核销员无此权限')
  },
  '/supermember/api/membercard/firstcard': ({ member }) =>
    ok(member().role === 'customer' ? { level_name: '黑金会员卡' } : null),

  '/api/qualification/qualificationEarlyWarning': ({ member, shop }) =>
    ok(qualificationWarnings(shop, member())),
  '/api/member/memberBusinessScope': ({ member, shop }) => {
    // Only records with status 1, which a passed audit sets, grant scopes. A passed record with
    // scopes 3 and 5 and a rejected one with 8 grant 3 and 5.
    const granted = shop.qualifications
      .of(member())
      .flatMap((record) => (record.status === 1 ? record.scopes : []))
    return ok(
      scopes.filter(({ type_id }) => granted.includes(type_id)).map(({ name }) => ({ business_scope: name })),
    )
  },

  '/staff/api/salesmanAgent/getAgent': ({ salesman, shop }) => {
    const customer = shop.boundCustomer(salesman())
    if (!customer) return ok(null)
    const { username, nickname, member_label_name = '' } = customer
    const { balance_money } = standingOf(customer)
    // The member stores the label's name, so the id is looked up by it; 0 stands for no label or
    // an unknown one.
    const member_label = labels.find(({ label_name }) => label_name === member_label_name)?.label_id ?? 0
    return ok({
      cusMember: {
        username,
        nickname,
        balance_money,
        employeename: clerk.employeename,
        member_label,
        member_label_name,
      },
    })
  },
  '/staff/api/salesmanAgent/changeMemberType': ({ fields, salesman, shop }) => {
    const customer = shop.boundCustomer(salesman())
    if (!customer) throw new Refusal('请先绑定客户')
    // Form fields are text, so the id is compared as a string. A missing field matches no label
    // and is refused.
    const label = labels.find(({ label_id }) => String(label_id) === fields.member_label_id)
    if (!label) throw new Refusal('客户类型不存在')
    customer.member_label_name = label.label_name
    return ok(null, '修改成功')
  },
}
