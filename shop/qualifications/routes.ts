/*
 * Answers requests about certificates: reading and uploading them, auditing them, and listing the
 * warnings and business scopes that follow from them. Handlers take the caller from the Call and
 * leave the choice of records to shop.qualifications. An audit then changes the record it got in
 * place, so later reads of that record see the new status.
 */
import { memberBusinessScope, qualificationWarnings } from '../../src/features/member/contract.ts'
import {
  grantableScopes,
  memberQualifications,
  noCertificate,
  passQualification,
  qualificationConfig,
  qualificationsToAudit,
  rejectQualification,
  uploadQualifications,
} from '../../src/features/qualifications/contract.ts'
import { readAs } from '../../src/platform/json.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { withExpiry } from './certificates.ts'
import * as seed from './seed.ts'
import { warningsOf } from './warnings.ts'

/** A salesman acts for the customer being served. */
const customer = ({ member, shop }: Call) => shop.staff.customerOf(member()) ?? member()

/** The scopes that a certificate can grant. */
const scopesOf = (identify = '') => seed.businessScopes[identify] ?? []

export const qualificationRoutes = [
  on(qualificationConfig, ({ member, origin }) => {
    // The result is dropped; the call is here so that the request depends on a known caller.
    member()
    // An empty template_url stays empty, because && stops before new URL, which would turn it into
    // the address of the origin itself. A path such as /upload/template/采购委托书.pdf becomes
    // absolute, with its Chinese characters percent-encoded.
    return ok(
      seed.qualificationConfig.map((config) => ({
        ...config,
        template_url: config.template_url && new URL(config.template_url, origin).href,
      })),
    )
  }),
  on(memberQualifications, (call) => ok(call.shop.qualifications.of(customer(call)).map(withExpiry))),
  on(uploadQualifications, (call) => {
    // The sample list [noCertificate] gives readAs the shape to read the field as.
    call.shop.qualifications.submit(customer(call), readAs(call.fields.qualifications, [noCertificate]))
    return ok()
  }),

  on(qualificationsToAudit, ({ salesman, shop: { members, qualifications } }) => {
    // Read once, and also the source of the parameter type of nameOf below.
    const waiting = qualifications.waitingFor(salesman())
    // The list mixes customers, so the name says whose certificate it is.
    const nameOf = ({ member_id, identify }: (typeof waiting)[number]) => {
      // A missing owner or config leaves its half of the name empty instead of failing the whole
      // list.
      const owner = members.find((member) => member.member_id === member_id)
      const config = seed.qualificationConfig.find((other) => other.identify === identify)
      return `${owner?.nickname ?? ''} ${config?.name ?? ''}`
    }
    // The name goes on a copy, so the stored record keeps its own fields.
    return ok(waiting.map((record) => ({ ...record, name: nameOf(record) })))
  }),
  on(grantableScopes, ({ fields, salesman }) => {
    salesman()
    // A certificate without an entry, such as business_license, gives an empty list.
    return ok(scopesOf(fields.identify))
  }),
  on(passQualification, ({ fields, salesman, shop }) => {
    const record = shop.qualifications.waiting(salesman(), fields.id)
    // Blanks must go before Number, which would turn them into scope 0: '1,,3' gives [1, 3], and a
    // missing field gives [].
    const granted = (fields.member_labels ?? '').split(',').filter(Boolean).map(Number)
    const known = scopesOf(record.identify).map(({ type_id }) => type_id)
    // This check comes before the record is changed, so a refusal leaves the certificate waiting.
    // Text that isn't a number becomes NaN, which is in no list, and is refused too.
    if (granted.some((scope) => !known.includes(scope))) throw new Refusal('经营范围不存在')
    record.status = 1
    record.scopes = granted
    return ok()
  }),
  on(rejectQualification, ({ fields, salesman, shop }) => {
    const record = shop.qualifications.waiting(salesman(), fields.id)
    // Warnings show this status as state 40.
    record.status = -1
    record.refuse_reason = fields.refuse_reason ?? ''
    return ok()
  }),

  on(qualificationWarnings, ({ member, shop }) => ok(warningsOf(shop, member()))),
  on(memberBusinessScope, ({ member, shop }) =>
    ok(shop.qualifications.scopeNames(member()).map((business_scope) => ({ business_scope }))),
  ),
]
