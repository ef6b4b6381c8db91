/*
 * Takes a customer's certificates from upload to audit. Uploads arrive as JSON text, are rebuilt
 * as certificates and submitted for the customer; a salesman then lists the waiting ones and
 * passes or rejects each by changing its record in place. Status 1 means passed and -1 rejected.
 */
import type { Certificate } from '../../src/features/qualifications/contract.ts'
import { ok, type Call, type Handlers } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { scopesOf, withExpiry } from '../qualifications.ts'
import { qualificationConfig } from '../seed/qualifications.ts'

/**
 * A missing text becomes an empty one, which does not parse, so it is refused just like broken
 * JSON or a value that is no array. Entries are rebuilt field by field, so other keys in the
 * upload are not carried on.
 */
function readCertificates(text = ''): Certificate[] {
  let list: unknown
  try {
    list = JSON.parse(text)
  } catch {
    // Refused below.
  }
  if (!Array.isArray(list)) throw new Refusal('资质信息格式有误')
  return list.map((entry: Partial<Certificate>) => ({
    identify: String(entry.identify),
    image: String(entry.image),
    card_no: String(entry.card_no ?? ''),
    long_term: Number(entry.long_term),
    expiration_start_date: String(entry.expiration_start_date ?? ''),
    expiration_end_date: String(entry.expiration_end_date ?? ''),
    custom: entry.custom,
  }))
}

/** A salesman acts for the customer he is bound to. */
const customer = ({ member, shop }: Call) => shop.boundCustomer(member()) ?? member()

/**
 * Passing and rejecting both fetch their record here, before they change anything.
 */
const pending = ({ fields, salesman, shop }: Call) =>
  shop.qualifications.pending(salesman(), shop.members, fields.id)

export const qualificationEndpoints: Handlers = {
  '/api/qualification/getQualificationConfig': ({ member, origin }) => {
    member()
    // An empty template_url is kept as it is, because resolving it would give the address of the
    // origin itself.
    return ok(
      qualificationConfig.map((config) => ({
        ...config,
        template_url: config.template_url && new URL(config.template_url, origin).href,
      })),
    )
  },
  '/api/qualification/getMemberQualification': (call) =>
    ok(call.shop.qualifications.of(customer(call)).map(withExpiry)),
  '/api/qualification/qualificationUpload': (call) => {
    call.shop.qualifications.submit(customer(call), readCertificates(call.fields.qualifications))
    return ok(null)
  },

  '/api/qualification/qualificationAudit': ({ salesman, shop: { members, qualifications } }) => {
    const waiting = qualifications.waitingFor(salesman(), members)
    // The list mixes customers, so the name says whose certificate it is.
    const nameOf = ({ member_id, identify }: (typeof waiting)[number]) => {
      const owner = members.find((member) => member.member_id === member_id)
      const config = qualificationConfig.find((other) => other.identify === identify)
      return `${owner?.nickname ?? ''} ${config?.name ?? ''}`
    }
    // The name goes on a copy, so the stored record stays unchanged.
    return ok(waiting.map((record) => ({ ...record, name: nameOf(record) })))
  },
  '/api/qualification/getBusinessScope': ({ fields, salesman }) => {
    salesman()
    return ok(scopesOf(fields.identify))
  },
  '/api/qualification/qualificationAuditPass': (call) => {
    const record = pending(call)
    // "3,5" becomes 3 and 5. Without labels the list is empty, and the certificate passes without
    // granting a scope.
    const labels = (call.fields.member_labels ?? '').split(',').filter(Boolean).map(Number)
    const known = scopesOf(record.identify).map(({ type_id }) => type_id)
    // Tested before the record is touched, so a refused request leaves it waiting. Text that is
    // not a number becomes NaN, which no scope has, and is refused here too.
    if (labels.some((label) => !known.includes(label))) throw new Refusal('经营范围不存在')
    record.status = 1
    record.scopes = labels
    return ok(null)
  },
  '/api/qualification/qualificationAuditReject': (call) => {
    const record = pending(call)
    record.status = -1
    record.refuse_reason = call.fields.refuse_reason ?? ''
    return ok(null)
  },
}
