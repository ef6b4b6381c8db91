/** A question of its own that a qualification asks. */
export interface CustomField {
  key: string
  name: string
  value: string
}

/** A qualification that the shop asks its customers for. */
export interface QualificationConfig {
  id: number
  identify: string
  name: string
  /** 1: the shop requires it. */
  is_must: number
  content: string
  /** HTML with pictures that show what is wanted. */
  example_photos: string
  /** 1: it has a certificate number. */
  is_need_card_no: number
  /** 1: it may be valid without an end. */
  is_need_long_time: number
  template_url: string
  custom?: CustomField[]
}

/** What the customer tells about one of his certificates. */
export interface Certificate {
  identify: string
  /** The stored path of its picture. */
  image: string
  card_no: string
  /** 1: valid without an end; 0: valid between the two dates, each as in 2026-03-01. */
  long_term: number
  expiration_start_date: string | null
  expiration_end_date: string | null
  custom?: CustomField[]
}

export interface SavedQualification extends Certificate {
  /** 0 waits for the audit, 1 passed, -1 rejected. */
  status: number
  refuse_reason: string
  /** 3: the certificate has expired. */
  expire_prompt: number | ''
}

/** A certificate that waits for this salesman's decision. */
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
  /** What a customer may trade in on the strength of a certificate. */
  '/api/qualification/getBusinessScope': { fields: { identify: string }; data: BusinessScopeOption[] }
  /** `member_labels`: the `type_id` of every scope that is granted, joined by ",". */
  '/api/qualification/qualificationAuditPass': { fields: { id: number; member_labels: string } }
  '/api/qualification/qualificationAuditReject': { fields: { id: number; refuse_reason: string } }
}
