import type { SaleControlRight } from '../../src/features/goods/contract.ts'
import type { Member } from '../account/members.ts'
import type { Goods } from '../catalogue/catalogue.ts'
import type { Qualifications } from '../qualifications/qualifications.ts'

const allowed: SaleControlRight = {
  view_price: true,
  is_member_by: true,
  not_buy_msg: '',
  popup_type: false,
  popup_title: '',
  popup_desc: '',
}
const refused = (not_buy_msg: string) => ({ ...allowed, view_price: false, is_member_by: false, not_buy_msg })

/** Refuses, and asks for certificates. */
const incomplete = (not_buy_msg: string, popup_title: string, popup_desc: string) => ({
  ...refused(not_buy_msg),
  popup_type: true,
  popup_title,
  popup_desc,
})

const needsApproval = incomplete(
  '资质认证后可见',
  '请先完成资质认证',
  '上传营业执照等资质并通过审核后，即可查看价格和采购。',
)
const needsDeviceLicence = incomplete(
  '需医疗器械许可证',
  '请更新医疗器械经营许可证',
  '您的医疗器械经营许可证缺失或已过期，上传并通过审核后，即可查看价格和采购。',
)

/** The text for goods that the customer's certificates don't cover. The app recognises it. */
const outOfScope = '无经营权限'

/** The scopes of devices start at this number. Devices need a licence of their own. */
const firstDeviceScope = 11

/** Whether a member may see prices and buy, and why not. Without goods, this is the answer for the shop in general. */
export function saleControlFor(
  qualifications: Qualifications,
  member?: Member,
  { scope, onRequest, onlyFor }: Partial<Goods> = {},
): SaleControlRight {
  // Guests may tap to buy, as the app then asks them to log in.
  if (!member) return { ...refused('登录可见'), is_member_by: true }
  const standing = qualifications.standingOf(member)
  if (standing === 'missing') return needsApproval
  if (standing === 'waiting') return refused('资质审核中')
  if (member.role !== 'customer') return allowed
  if (scope && !qualifications.grants(member, scope)) {
    return scope === firstDeviceScope ? needsDeviceLicence : refused(outOfScope)
  }
  if (onRequest) return refused('请联系业务员报价')
  if (onlyFor && onlyFor !== member.member_label_name) {
    return { ...allowed, is_member_by: false, not_buy_msg: `仅限${onlyFor}采购` }
  }
  return allowed
}

export const isInScope = ({ not_buy_msg }: SaleControlRight) => not_buy_msg !== outOfScope
