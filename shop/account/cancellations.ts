/*
 * Lets members apply to close their account, withdraw the application and read its state. With
 * `is_audit` on, an application waits with status 0. With it off, the account closes at once with
 * status 1: its login data is cleared and its tokens end. The token that asked for this moves to
 * `closedBy`, so that its holder can still read the outcome.
 */
import {
  applyForCancellation,
  cancellationAgreement,
  cancellationConfig,
  cancellationInfo,
  withdrawCancellation,
  type CancellationRecord,
} from '../../src/features/account/cancellationContract.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import * as agreements from './agreements.ts'

export function createCancellations() {
  /** By member id. */
  const records = new Map<number, CancellationRecord>([
    [103, { status: -1, reason: '您有资质正在审核，请在审核结束后重新申请。' }],
  ])
  /** Logins that have closed their account, with its member id. They can only be used to read `cancellationInfo`. */
  const closedBy = new Map<string, number>()
  return { config: { is_enable: 1, is_audit: 1 }, records, closedBy }
}

export const cancellationRoutes = [
  on(cancellationConfig, ({ shop }) => ok(shop.cancellations.config)),
  on(cancellationAgreement, () => ok(agreements.cancellationAgreement)),
  on(cancellationInfo, ({ shop, member, token = '' }) => {
    const { records, closedBy } = shop.cancellations
    // Closed logins are looked up first, since their token no longer leads to a member.
    return ok(records.get(closedBy.get(token) ?? member().member_id))
  }),

  on(applyForCancellation, (call) => {
    const { shop } = call
    const member = call.member()
    const { config, records, closedBy } = shop.cancellations
    if (!config.is_enable) throw new Refusal('暂不支持注销账号')
    const { is_audit } = config
    // Replaces any earlier record, such as a refused one with status -1.
    records.set(member.member_id, { status: is_audit ? 0 : 1, reason: '' })
    if (!is_audit) {
      // The record stays for the orders, but nobody can find it or log in with it.
      const username = `deleted_${member.member_id}`
      // Changes the object within `members` itself, so searches by the old name or number stop
      // matching.
      Object.assign(member, { username, mobile: '', password: '', group: undefined })
      shop.logOut(member)
      if (call.token) closedBy.set(call.token, member.member_id)
    }
    return ok({ is_audit })
  }),
  on(withdrawCancellation, ({ shop, member }) => {
    const { records } = shop.cancellations
    const { member_id } = member()
    // Having no record gives undefined, which is refused like -1 and 1.
    if (records.get(member_id)?.status !== 0) throw new Refusal('没有待审核的注销申请')
    records.delete(member_id)
    return ok()
  }),
]
