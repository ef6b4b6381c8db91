/*
 * Answers a member's request for his own profile. It joins the member record with his standing,
 * his right to buy and the salesman found through parent_id, and fills several other fields with
 * fixed values.
 */
import type { FirstSaleDocument } from '../../src/features/member/contract.ts'
import type { Member } from '../members.ts'
import { ok, type Handlers } from '../protocol.ts'
import { saleControlFor } from '../qualifications.ts'
import { clerk, standingOf } from '../seed/memberCentre.ts'
import { siteInfo } from '../seed/site.ts'
import type { ShopState } from '../state.ts'

/**
 * Keyed by the role type, so a new role does not compile until it has a number here.
 */
const staffTypes: Record<Member['role'], number> = { customer: 0, salesman: 1, agent: 2 }

/**
 * Gives an empty array, not null, when nothing is stored under the member's path. Member 7, for
 * example, has a document only if uploads holds upload/firstsale/7.pdf.
 */
const firstSaleDocument = (shop: ShopState, { member_id }: Member): FirstSaleDocument | [] => {
  const url = `upload/firstsale/${member_id}.pdf`
  return shop.uploads.has(url) ? { url, modify_time: '2026-11-18 09:30:00' } : []
}

export const memberEndpoints: Handlers = {
  '/api/member/info': ({ member, shop }) => {
    const visitor = member()
    const { member_id, username, nickname, realname, mobile, role, parent_id, member_label_name } = visitor
    const { member_level_name, balance, balance_money, point } = standingOf(visitor)
    // May find nobody; the salesman's name and mobile are then sent as empty strings.
    const salesman = shop.members.find((other) => other.member_id === parent_id)
    const data = {
      member_id,
      username,
      is_edit_username: 0,
      nickname,
      realname,
      sex: 0,
      birthday: 0,
      mobile,
      password: '1',
      headimg: '',
      status: saleControlFor(shop.qualifications, visitor).is_member_by ? 1 : 0,
      member_level: member_level_name ? 1 : 0,
      member_level_name,
      member_level_type: 0,
      level_expire_time: 0,
      growth: point,
      point,
      balance,
      balance_money,
      sign_days_series: 0,
      staff_type: staffTypes[role],
      invite_code: role === 'customer' ? String(member_id) : '',
      ...(role === 'customer' ? clerk : { employeename: '', employee_mobile: '' }),
      salesman_name: salesman?.nickname ?? '',
      salesman_mobile: salesman?.mobile ?? '',
      site_tel: siteInfo.site_tel ?? '',
      member_label_name: member_label_name ?? '',
    }
    // Spread beside the result of ok, so the document sits at the top level of the reply and not
    // among the profile data.
    return { ...ok(data), qualifications_url: firstSaleDocument(shop, visitor) }
  },
}
