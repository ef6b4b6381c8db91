/*
 * Keeps the certificates that customers upload and derives from them who sees prices and may buy.
 * `createQualifications` holds the records in memory: `submit` adds or overwrites them as waiting,
 * and `pending` hands a salesman the stored record itself, so a change to it counts at once.
 * `saleControlFor` works its answer out from the records on each call, which lets an expiry take
 * effect without any update.
 */
import type { SaleControlRight } from '../src/features/goods/contract.ts'
import type { Certificate, SavedQualification } from '../src/features/qualifications/contract.ts'
import type { Member } from './members.ts'
import { Refusal } from './refusal.ts'
import { businessScopes, qualificationConfig, seedQualifications } from './seed/qualifications.ts'

/** An uploaded certificate and its audit. */
export interface QualificationRecord extends Certificate {
  id: number
  member_id: number
  /**
   * 0 is waiting and 1 is passed; `saleControlFor` counts any other value as not usable.
   */
  status: number
  refuse_reason: string
  /** The `type_id` of every business scope granted for it. */
  scopes: number[]
}

/**
 * The end date itself still counts, up to 23:59:59 in the server's local time. A certificate that
 * is long-term or has no end date doesn't expire.
 */
const hasExpired = ({ long_term, expiration_end_date }: Certificate) =>
  !long_term && Boolean(expiration_end_date) && Date.parse(`${expiration_end_date}T23:59:59`) < Date.now()

/** Refuses a certificate that lacks something required. */
function check({ identify, image, card_no, ...validity }: Certificate) {
  const config = qualificationConfig.find((other) => other.identify === identify)
  if (!config) throw new Refusal('资质类型不存在')
  const { name, is_need_card_no, is_need_long_time } = config
  if (!image.startsWith('upload/')) throw new Refusal(`请上传${name}`)
  if (is_need_card_no && !card_no.trim()) throw new Refusal(`请填写${name}的证件编号`)
  // Long-term validity counts only for types whose config allows it; the others need both a start
  // and an end date, even if `long_term` is set.
  const forGood = is_need_long_time && validity.long_term
  const dated = validity.expiration_start_date && validity.expiration_end_date
  if (!forGood && !dated) throw new Refusal(`请填写${name}的有效期`)
}

/**
 * Goes through the fields of the new certificate, so the record's own id, status and scopes don't
 * count as changes when they aren't sent. A missing field equals null, and lists or objects are
 * compared by their JSON text.
 */
const changed = (before: Certificate, after: Certificate) =>
  (Object.keys(after) as (keyof Certificate)[]).some(
    (key) => JSON.stringify(before[key] ?? null) !== JSON.stringify(after[key] ?? null),
  )

export function createQualifications() {
  const records = seedQualifications()
  const of = (member: Member) => records.filter(({ member_id }) => member_id === member.member_id)

  // A salesman's customers are the members whose `parent_id` is his `member_id`.
  const waitingFor = (salesman: Member, members: Member[]) =>
    records.filter(
      ({ status, member_id }) =>
        status === 0 &&
        members.some((member) => member.member_id === member_id && member.parent_id === salesman.member_id),
    )

  function submit(member: Member, certificates: Certificate[]) {
    const own = of(member)
    // Certificates already on record count as well, so a customer can send a single changed one
    // without repeating the rest.
    const missing = qualificationConfig.find(
      ({ is_must, identify }) =>
        is_must && ![...own, ...certificates].some((certificate) => certificate.identify === identify),
    )
    if (missing) throw new Refusal(`请上传${missing.name}`)
    // All are checked before the first is stored, so a refusal leaves the records as they were.
    certificates.forEach(check)
    for (const certificate of certificates) {
      const known = own.find(({ identify }) => identify === certificate.identify)
      // An unchanged certificate keeps its audit.
      if (known && !changed(known, certificate)) continue
      // A new or changed certificate has to be audited again, so the earlier result and the
      // granted scopes are cleared. Overwriting a known record keeps its id and owner.
      const fresh = { ...certificate, status: 0, refuse_reason: '', scopes: [] }
      if (known) Object.assign(known, fresh)
      else {
        // One above the highest id in use: 3 and 7 give 8. The 0 makes the first id 1 when there
        // are no records.
        const id = Math.max(0, ...records.map((record) => record.id)) + 1
        records.push({ ...fresh, id, member_id: member.member_id })
      }
    }
  }

  /** A waiting certificate of one of this salesman's customers. */
  function pending(salesman: Member, members: Member[], id?: string) {
    // A missing id equals no record's id as text, so it is refused like an unknown one.
    const record = waitingFor(salesman, members).find((waiting) => String(waiting.id) === id)
    if (!record) throw new Refusal('该资质已处理或无权审核')
    return record
  }

  return { of, waitingFor, submit, pending }
}

export type Qualifications = ReturnType<typeof createQualifications>

export const withExpiry = (record: QualificationRecord): SavedQualification => ({
  ...record,
  expire_prompt: hasExpired(record) ? 3 : 0,
})

/**
 * Whether a member sees the price and may buy: once every required certificate has passed, and for goods of a business
 * scope only when that scope was granted.
 */
export function saleControlFor(
  qualifications: Qualifications,
  member?: Member,
  scope?: number,
): SaleControlRight {
  if (!member) return { view_price: 0, is_member_by: 0, not_buy_msg: '登录可见' }
  // Staff need no certificates, and the scope isn't looked at for them.
  if (member.role !== 'customer') return { view_price: 1, is_member_by: 1 }
  const records = qualifications.of(member)
  const passed = records.filter((record) => record.status === 1 && !hasExpired(record))
  const has = (list: QualificationRecord[], identify: string) =>
    list.some((record) => record.identify === identify)
  const required = qualificationConfig.filter(({ is_must }) => is_must)
  if (required.every(({ identify }) => has(passed, identify))) {
    // Goods without a scope need nothing more. Otherwise one passed certificate with the scope is
    // enough, whichever type it is.
    const granted = scope === undefined || passed.some(({ scopes }) => scopes.includes(scope))
    return granted
      ? { view_price: 1, is_member_by: 1 }
      : { view_price: 0, is_member_by: 0, not_buy_msg: '无经营权限' }
  }
  const waiting = records.filter(({ status }) => status === 0)
  // Reached when something required hasn't passed. One passed and one waiting certificate give "in
  // audit"; a rejected or expired one counts as neither and leads to the popup below.
  if (required.every(({ identify }) => has([...passed, ...waiting], identify))) {
    return { view_price: 0, is_member_by: 0, not_buy_msg: '资质审核中' }
  }
  return {
    view_price: 0,
    is_member_by: 0,
    not_buy_msg: '资质认证后可见',
    popup_type: 1,
    popup_title: '请先完成资质认证',
    popup_desc: '上传营业执照等资质并通过审核后，即可查看价格和采购。',
  }
}

/** The scopes that a certificate can grant. */
export const scopesOf = (identify = '') => businessScopes[identify] ?? []
