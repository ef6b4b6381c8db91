import { isDocumentType } from '@/platform/files'
import { readAs } from '@/platform/json'
import {
  noCustomField,
  unsavedQualification,
  type Certificate,
  type CustomField,
  type QualificationConfig,
  type SavedQualification,
} from './contract'

/** A required or optional qualification with the customer's certificate. */
export type QualificationItem = QualificationConfig & SavedQualification

export const toItem = (config: QualificationConfig): QualificationItem => ({
  ...unsavedQualification,
  ...config,
  long_term: config.is_need_long_time,
})

/** The additional questions with their answers. */
export const answersIn = (custom: readonly CustomField[] = []) => readAs([...custom], [noCustomField])

/** The same questions with new answers. */
export const withAnswers = (custom: readonly CustomField[], answers: ReturnType<typeof answersIn>) =>
  custom.map((field) => {
    const { key } = readAs(field, noCustomField)
    const answer = answers.find((other) => other.key === key)
    return answer ? { ...field, value: answer.value } : field
  })

/** Fills in the customer's saved certificate, if there is one. */
export function withSaved(
  item: QualificationItem,
  records: readonly SavedQualification[],
): QualificationItem {
  const saved = records.find(({ identify }) => identify === item.identify)
  if (!saved) return item
  return {
    ...item,
    image: saved.image,
    card_no: saved.card_no,
    long_term: saved.long_term,
    expiration_start_date: saved.expiration_start_date,
    expiration_end_date: saved.expiration_end_date,
    expire_prompt: saved.expire_prompt,
    status: saved.status,
    refuse_reason: saved.refuse_reason,
    // The questions come from the shop, the answers from the record.
    custom: item.custom ? withAnswers(item.custom, answersIn(saved.custom)) : saved.custom,
  }
}

/** What the user has entered. The picture isn't included, as it may have been renewed meanwhile. */
export const detailsOf = (item: Certificate): Omit<Certificate, 'image'> => ({
  identify: item.identify,
  expiration_start_date: item.expiration_start_date,
  expiration_end_date: item.expiration_end_date,
  long_term: item.long_term,
  card_no: item.card_no,
  custom: item.custom,
})

/** The fields to upload. */
export const toCertificate = (item: Certificate): Certificate => ({ ...detailsOf(item), image: item.image })

/** The required group is always shown, even when empty. */
export function qualificationGroup(items: readonly QualificationItem[]) {
  const required = { _id: 1, type: '必传资质', items: items.filter(({ is_must }) => is_must === 1) }
  const optional = { _id: 2, type: '非必传资质', items: items.filter(({ is_must }) => is_must !== 1) }
  return optional.items.length ? [required, optional] : [required]
}

/** The state of the audit; absent without a saved record. */
export function auditStatus(status: number, reason: string) {
  if (status === 0) return { text: '待审核', passed: false }
  if (status === 1) return { text: '审核通过', passed: true }
  if (status === -1) return { text: ['审核拒绝', reason].filter(Boolean).join('，'), passed: false }
  return undefined
}

/** The validity as text; empty while a date is missing. */
export function validPeriod(longTerm: number, start: string | null, end: string | null) {
  if (longTerm === 1) return '长期'
  return start === null || end === null ? '' : `${start} - ${end}`
}

/** What looks wrong about a certificate's dates. `today` is as in 2026-03-01. The shop decides whether it accepts them. */
export function dateWarning({ expiration_start_date, expiration_end_date }: Certificate, today: string) {
  if (!expiration_end_date) return undefined
  if (expiration_end_date < expiration_start_date) return '结束时间早于开始时间，请核对'
  return expiration_end_date < today ? '证件已过期，请核对' : undefined
}

/** The document type by file extension; absent when phones may not open it. */
export function documentType(address: string) {
  const type = address.slice(address.lastIndexOf('.') + 1)
  return isDocumentType(type) ? type : undefined
}
