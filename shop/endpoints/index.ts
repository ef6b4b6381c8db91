import type { Handlers } from '../protocol.ts'
import { addressEndpoints } from './address.ts'
import { configEndpoints } from './config.ts'

export const handlers: Handlers = { ...addressEndpoints, ...configEndpoints }
