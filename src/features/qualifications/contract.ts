/** An additional question for one qualification. */
export type CustomField = typeof noCustomField
export const noCustomField = { key: '', name: '', value: '' }

/** A certificate that the shop asks for. */
export type QualificationConfig = typeof noQualificationConfig & { custom?: CustomField[] }
export const noQualificationConfig = {
  id: 0,
  identify: '',
  name: '',
  /** 1: required. */
  is_must: 0,
  content: '',
  /** HTML with example pictures. */
  example_photos: '',
  /** 1: the certificate number is needed. */
  is_need_card_no: 0,
  /** 1: may be valid without an end date. */
  is_need_long_time: 0,
  template_url: '',
}

/** A customer's certificate. */
export type Certificate = typeof noCertificate & { custom?: CustomField[] }
const noCertificate = {
  identify: '',
  /** The path of the uploaded picture. */
  image: '',
  card_no: '',
  /** 1: no end date; 0: valid between the dates, as in 2026-03-01. */
  long_term: 0,
  expiration_start_date: '',
  expiration_end_date: '',
}

export type SavedQualification = typeof unsavedQualification & Certificate
export const unsavedQualification = {
  ...noCertificate,
  /** -2 not uploaded, -1 rejected, 0 waiting, 1 passed. */
  status: -2,
  refuse_reason: '',
  /** 3: expired. */
  expire_prompt: 0,
}

/** A certificate to be audited. */
export type AuditQualification = typeof noAuditQualification & Certificate
export const noAuditQualification = { ...noCertificate, id: 0, name: '' }

export type BusinessScopeOption = typeof noBusinessScope
export const noBusinessScope = { type_id: 0, name: '' }

export interface QualificationEndpoints {
  '/api/qualification/getQualificationConfig': { data: QualificationConfig[] }
  '/api/qualification/getMemberQualification': { data: SavedQualification[] }
  '/api/qualification/qualificationUpload': { fields: { qualifications: Certificate[] } }
  '/api/qualification/qualificationAudit': { data: AuditQualification[] }
  /** The business scopes that a certificate can grant. */
  '/api/qualification/getBusinessScope': { fields: { identify: string }; data: BusinessScopeOption[] }
  /** `member_labels`: the granted `type_id`s, joined by ",". */
  '/api/qualification/qualificationAuditPass': { fields: { id: number; member_labels: string } }
  '/api/qualification/qualificationAuditReject': { fields: { id: number; refuse_reason: string } }
}
