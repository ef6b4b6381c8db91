import { optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'

/** An additional question for one qualification, as the shop sent it. The answer goes back with the whole question. */
export type CustomField = Record<string, unknown>
const anyField: CustomField = {}

/** What the app reads of such a question. */
export const noCustomField = { key: '', name: '', value: '' }

/** A certificate that the shop asks for. */
export type QualificationConfig = typeof noQualificationConfig
const noQualificationConfig = {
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
  /** If the list is missing, the questions of the saved certificate apply. If it is empty, there are none. */
  custom: optional([anyField]),
}

/** A customer's certificate. */
export type Certificate = typeof noCertificate
export const noCertificate = {
  identify: '',
  /** The path of the uploaded picture. */
  image: '',
  card_no: '',
  /** 1: no end date; 0: valid between the dates, as in 2026-03-01. */
  long_term: 0,
  expiration_start_date: '',
  expiration_end_date: '',
  custom: optional([anyField]),
}

export type SavedQualification = typeof unsavedQualification
export const unsavedQualification = {
  ...noCertificate,
  /** -2 not uploaded, -1 rejected, 0 waiting, 1 passed. */
  status: -2,
  refuse_reason: '',
  /** 3: expired. */
  expire_prompt: 0,
}

/** A certificate to be audited. */
export type AuditQualification = typeof noAuditQualification
const noAuditQualification = { ...noCertificate, id: 0, name: '' }

export type BusinessScopeOption = typeof noBusinessScope
const noBusinessScope = { type_id: 0, name: '' }

export const qualificationConfig = endpoint('/api/qualification/getQualificationConfig', {
  strict: true,
  data: [noQualificationConfig],
})
export const memberQualifications = endpoint('/api/qualification/getMemberQualification', {
  strict: true,
  data: [unsavedQualification],
})
export const uploadQualifications = endpoint('/api/qualification/qualificationUpload', {
  strict: true,
  changes: true,
  fields: typed<{ qualifications: Certificate[] }>(),
})
export const qualificationsToAudit = endpoint('/api/qualification/qualificationAudit', {
  strict: true,
  data: [noAuditQualification],
})
/** The business scopes that a certificate can grant. */
export const grantableScopes = endpoint('/api/qualification/getBusinessScope', {
  strict: true,
  fields: typed<{ identify: string }>(),
  data: [noBusinessScope],
})
/** `member_labels`: the granted `type_id`s, joined by ",". */
export const passQualification = endpoint('/api/qualification/qualificationAuditPass', {
  strict: true,
  changes: true,
  fields: typed<{ id: number; member_labels: string }>(),
})
export const rejectQualification = endpoint('/api/qualification/qualificationAuditReject', {
  strict: true,
  changes: true,
  fields: typed<{ id: number; refuse_reason: string }>(),
})
