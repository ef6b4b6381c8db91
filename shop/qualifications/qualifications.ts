/*
 * Stores the customers' certificates and tells what they entitle a member to. `submit` overwrites
 * a known record with its renewal and keeps the last valid version in `renews`; `standingOf`,
 * `scopeNames` and `grants` read through `validPartOf`, so a customer keeps his rights while a
 * renewal is audited. `waiting` returns the stored record itself, so a change to its status shows
 * in the next reading.
 */
import type { Certificate } from '../../src/features/qualifications/contract.ts'
import type { Member } from '../account/members.ts'
import { Refusal } from '../refusal.ts'
import { hasExpired, validPartOf, type CertificateRecord } from './certificates.ts'
import { businessScopes, qualificationConfig, seedCertificates } from './seed.ts'

/** Refuses a certificate that lacks something required. */
function check({ identify, image, card_no, ...validity }: Certificate) {
  const config = qualificationConfig.find((other) => other.identify === identify)
  if (!config) throw new Refusal('资质类型不存在')
  const { name, is_need_card_no, is_need_long_time } = config
  if (!image.startsWith('upload/')) throw new Refusal(`请上传${name}`)
  if (is_need_card_no && !card_no.trim()) throw new Refusal(`请填写${name}的证件编号`)
  // `long_term` replaces the dates only where the type's config allows it; otherwise both dates
  // are required.
  const forGood = is_need_long_time && validity.long_term
  const dated = validity.expiration_start_date && validity.expiration_end_date
  if (!forGood && !dated) throw new Refusal(`请填写${name}的有效期`)
}

/**
 * Looks only at the fields that are sent, so the status, scopes and `renews` of the stored record
 * don't make a certificate look changed. Missing and null are equal.
 */
const changed = (before: Certificate, after: Certificate) =>
  (Object.keys(after) as (keyof Certificate)[]).some(
    (key) => JSON.stringify(before[key] ?? null) !== JSON.stringify(after[key] ?? null),
  )

/** The customers' certificates. Each is audited by its owner's salesman. */
export function createQualifications(members: readonly Member[]) {
  const records = seedCertificates()
  const of = (member: Member) => records.filter(({ member_id }) => member_id === member.member_id)

  const waitingFor = (salesman: Member) =>
    records.filter(
      ({ status, member_id }) =>
        status === 0 &&
        members.some((member) => member.member_id === member_id && member.parent_id === salesman.member_id),
    )

  return {
    of,
    waitingFor,

    submit(member: Member, certificates: Certificate[]) {
      const own = of(member)
      // What is required may come from earlier uploads or from this one, so one renewal can be
      // sent alone.
      const missing = qualificationConfig.find(
        ({ is_must, identify }) =>
          is_must && ![...own, ...certificates].some((certificate) => certificate.identify === identify),
      )
      if (missing) throw new Refusal(`请上传${missing.name}`)
      certificates.forEach(check)
      const knownOf = ({ identify }: Certificate) => own.find((record) => record.identify === identify)
      // An unchanged certificate keeps its audit.
      const news = certificates.filter((certificate) => {
        const known = knownOf(certificate)
        return !known || changed(known, certificate)
      })
      // Only new or changed certificates are tested, so an old one that has expired and is sent
      // along unchanged doesn't block the others. It comes before the loop so that a refusal
      // stores nothing.
      if (news.some(hasExpired)) throw new Refusal('证件已过期，请更新有效期')
      for (const certificate of news) {
        const known = knownOf(certificate)
        const fresh = { ...certificate, status: 0, refuse_reason: '', scopes: [] }
        // The copy is needed because `validPartOf` returns a passed record itself: without it,
        // `renews` would point back at the record being overwritten, and the next lookup would
        // never end. For a record still waiting or rejected it yields the older passed version, so
        // repeated renewals don't build a chain.
        if (known) Object.assign(known, { ...fresh, renews: validPartOf({ ...known }) })
        else {
          // The highest id plus one, or 1 when there are no records.
          const id = Math.max(0, ...records.map((record) => record.id)) + 1
          records.push({ ...fresh, id, member_id: member.member_id })
        }
      }
    },

    /** A waiting certificate of one of this salesman's customers. */
    waiting(salesman: Member, id?: string) {
      const record = waitingFor(salesman).find((waiting) => String(waiting.id) === id)
      if (!record) throw new Refusal('该资质已处理或无权审核')
      return record
    },

    /** Whether a member has proved the right to buy medicines. Staff don't need to. */
    standingOf(member: Member): 'passed' | 'waiting' | 'missing' {
      if (member.role !== 'customer') return 'passed'
      const required = qualificationConfig.filter(({ is_must }) => is_must)
      // Every required type needs at least one record of the member that fits; the result of
      // `fits` counts by its truthiness.
      const haveAll = (fits: (record: CertificateRecord) => unknown) =>
        required.every(({ identify }) =>
          of(member).some((record) => record.identify === identify && fits(record)),
        )
      if (haveAll(validPartOf)) return 'passed'
      // Waiting and valid certificates may be mixed here. 'missing' is left for a required type
      // that was never sent, or that was rejected or has expired with no valid version behind it.
      return haveAll((record) => record.status === 0 || validPartOf(record)) ? 'waiting' : 'missing'
    },

    /** The names of the business scopes that a customer's certificates grant. */
    scopeNames(member: Member) {
      // The scopes come from the valid version, since a renewal starts with none. Names follow the
      // order of `businessScopes`, and a scope granted by two certificates isn't repeated for
      // that.
      const granted = of(member).flatMap((record) => validPartOf(record)?.scopes ?? [])
      return Object.values(businessScopes)
        .flat()
        .filter(({ type_id }) => granted.includes(type_id))
        .map(({ name }) => name)
    },

    /** Whether one of a customer's valid certificates grants a business scope. */
    grants: (member: Member, scope: number) =>
      of(member).some((record) => validPartOf(record)?.scopes.includes(scope)),
  }
}

export type Qualifications = ReturnType<typeof createQualifications>
