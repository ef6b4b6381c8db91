export type SiteInfo = typeof noSite
export const noSite = {
  logo: '',
  /** The customer adviser and the shop's phone number. */
  contacts: '',
  site_tel: '',
  /** The shop's own licences: a path, or the JSON text of a record with the path as `url`. */
  qualifications_url: '',
}

export interface SiteEndpoints {
  '/api/site/info': { data: SiteInfo }
  /** `code` 0: the shop is open. */
  '/api/site/status': { fields: Record<string, never>; data: unknown }
}
