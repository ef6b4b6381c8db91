/** Who runs the shop. */
export interface SiteInfo {
  logo?: string
  /** The customers' adviser and the shop's telephone. */
  contacts?: string
  site_tel?: string
  /** The shop's own licences as a document: its path, or the JSON text of a record with the path as `url`. */
  qualifications_url?: string
}

export interface SiteEndpoints {
  '/api/site/info': { data: SiteInfo }
}
