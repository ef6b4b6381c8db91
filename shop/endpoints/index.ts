import type { Handlers } from '../protocol.ts'
import { addressEndpoints } from './address.ts'
import { configEndpoints } from './config.ts'
import { siteEndpoints } from './site.ts'

export const handlers: Handlers = { ...addressEndpoints, ...configEndpoints, ...siteEndpoints }
