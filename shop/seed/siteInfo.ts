/*
 * Supplies the shop's contact details; qualifications_url is a JSON string, not an object.
 */
import type { SiteInfo } from '../../src/contract/site.ts'

export const siteInfo: SiteInfo = {
  logo: 'upload/site/logo.png',
  contacts: '林顾问',
  site_tel: '400-000-0000',
  qualifications_url: JSON.stringify({ name: '企业资质', url: 'upload/site/aptitude.pdf' }),
}
