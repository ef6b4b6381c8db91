/*
 * Answers requests about the member as a whole: the full record, the id, the customer types and
 * the layout of the member page. The record is put together on each request from the account, the
 * wallets, the sign-ins, the qualifications and the level or card. The routes for changing the
 * profile are included, so this list covers both reading and writing.
 */
import {
  memberId,
  memberIndex,
  memberInfo,
  memberLabels,
  type FirstSaleDocument,
} from '../../src/features/member/contract.ts'
import type { Member } from '../account/members.ts'
import { customerTypes } from '../account/seed.ts'
import { ok, on } from '../protocol.ts'
import { siteInfo } from '../site/seed.ts'
import type { ShopState } from '../state.ts'
import { standingOf } from './levels/levels.ts'
import { memberIndexLayout } from './menus.ts'
import { profileRoutes } from './profile.ts'

const staffTypes: Record<Member['role'], number> = { customer: 0, salesman: 1, agent: 2 }

/**
 * The path is built from the member's id, so a file must be stored under exactly that name to be
 * found. Without one the result is undefined.
 */
const firstSaleDocument = (shop: ShopState, { member_id }: Member): FirstSaleDocument | undefined => {
  const url = `upload/firstsale/${member_id}.pdf`
  return shop.uploads.has(url) ? { url, modify_time: '2026-11-18 09:30:00' } : undefined
}

export const memberRoutes = [
  ...profileRoutes,
  on(memberInfo, (call) => {
    const { shop } = call
    const member = call.member()
    const { member_id, username, nickname, realname, mobile, role, member_label_name } = member
    const { balance, balance_money, point } = shop.wallets.of(member)
    // Members without a `parent_id` find no one here, and the salesman's name and phone number
    // stay undefined.
    const salesman = shop.members.find((other) => other.member_id === member.parent_id)
    // `password` only tells whether one is set. `status` is 1 for passed qualifications and 0 for
    // any other standing. The invite code and the clerk's data are for customers: for other roles
    // the code is empty and spreading `false` adds nothing.
    const info = {
      member_id,
      username,
      is_edit_username: member.is_edit_username ?? 0,
      nickname,
      realname,
      sex: member.sex ?? 0,
      birthday: member.birthday ?? 0,
      mobile,
      password: member.password ? 1 : 0,
      headimg: member.headimg ?? '',
      status: shop.qualifications.standingOf(member) === 'passed' ? 1 : 0,
      ...standingOf(shop, member),
      point,
      balance,
      balance_money,
      sign_days_series: shop.signIns.streakOf(member),
      staff_type: staffTypes[role],
      invite_code: role === 'customer' ? String(member_id) : '',
      ...(role === 'customer' && shop.staff.clerk),
      salesman_name: salesman?.nickname,
      salesman_mobile: salesman?.mobile,
      site_tel: siteInfo.site_tel,
      member_label_name,
    }
    return ok(info, { qualifications_url: firstSaleDocument(shop, member) })
  }),

  on(memberId, ({ member }) => ok(member().member_id)),
  on(memberLabels, () => ok(customerTypes)),
  on(memberIndex, ({ visitor }) => ok(memberIndexLayout(visitor?.role))),
]
