import type { Handlers } from '../protocol.ts'
import { configEndpoints } from './config.ts'

export const handlers: Handlers = { ...configEndpoints }
