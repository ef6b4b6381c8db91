/*
 * Answers with the seeded site details, and with null for the status.
 */
import { ok, type Handlers } from '../protocol.ts'
import { siteInfo } from '../seed/site.ts'

export const siteEndpoints: Handlers = {
  '/api/site/info': () => ok(siteInfo),
  '/api/site/status': () => ok(null),
}
