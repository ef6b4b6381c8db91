import type { Certificate, SavedQualification } from '../../src/features/qualifications/contract.ts'

/** An uploaded certificate and its audit. */
export interface CertificateRecord extends Certificate {
  id: number
  member_id: number
  /** -1 rejected, 0 waiting, 1 passed. */
  status: number
  refuse_reason: string
  /** The `type_id` of every business scope granted for it. */
  scopes: number[]
  /** The certificate that this one renews. It is used until this one has passed. */
  renews?: CertificateRecord
}

const day = 86_400_000

/** How long a certificate is still valid; below 0 once it has expired. */
export const daysLeft = ({ long_term, expiration_end_date }: Certificate) =>
  long_term || !expiration_end_date
    ? Infinity
    : (Date.parse(`${expiration_end_date}T23:59:59`) - Date.now()) / day

export const hasExpired = (certificate: Certificate) => daysLeft(certificate) < 0

/** The latest version that has passed its audit. Absent if there is none or it has expired. */
export function validPartOf(record: CertificateRecord): CertificateRecord | undefined {
  if (record.status !== 1) return record.renews && validPartOf(record.renews)
  return hasExpired(record) ? undefined : record
}

export const withExpiry = (record: CertificateRecord): SavedQualification => ({
  ...record,
  expire_prompt: hasExpired(record) ? 3 : 0,
})
