/** An additional question for one qualification. */
interface CustomField {
  key: string
  name: string
  value: string
}

/** A certificate that the shop asks for. */
export interface QualificationConfig {
  id: number
  identify: string
  name: string
  /** 1: required. */
  is_must: number
  content: string
  /** HTML with example pictures. */
  example_photos: string
  /** 1: the certificate number is needed. */
  is_need_card_no: number
  /** 1: may be valid without an end date. */
  is_need_long_time: number
  template_url: string
  custom?: CustomField[]
}

/** A customer's certificate. */
export interface Certificate {
  identify: string
  /** The path of the uploaded picture. */
  image: string
  card_no: string
  /** 1: no end date; 0: valid between the dates, as in 2026-03-01. */
  long_term: number
  expiration_start_date: string | null
  expiration_end_date: string | null
  custom?: CustomField[]
}

export interface SavedQualification extends Certificate {
  /** 0 waiting, 1 passed, -1 rejected. */
  status: number
  refuse_reason: string
  /** 3: expired. */
  expire_prompt: number | ''
}

/** A certificate to be audited. */
export interface AuditQualification extends Certificate {
  id: number
  name: string
}

export interface BusinessScopeOption {
  type_id: number
  name: string
}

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
