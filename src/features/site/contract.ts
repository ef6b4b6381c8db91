import { optional } from '../../platform/json.ts'
import { endpoint, typed, type NoFields } from '../../services/endpoint.ts'

export type SiteInfo = typeof noSite
const noSite = {
  logo: '',
  /** The customer adviser and the shop's phone number. */
  contacts: '',
  site_tel: '',
  /** The shop's own licences: a path, or the JSON text of a record with the path as `url`. */
  qualifications_url: '',
}

export const siteInfo = endpoint('/api/site/info', {
  strict: true,
  mayGet: true,
  fields: typed<NoFields>(),
  data: optional(noSite),
})

/** `code` 0: the shop is open. */
export const siteStatus = endpoint('/api/site/status', { strict: true, fields: typed<NoFields>() })
