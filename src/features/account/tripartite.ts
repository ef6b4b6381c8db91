import type { CaptchaFields } from './contract'

/** The record of an outside account. */
type OutsideAccount = Partial<Record<string, string>>
export const noOutsideAccount: OutsideAccount = {}

/** Sent together with the outside account's own fields. */
interface BindingFields extends CaptchaFields {
  headimg?: string
  nickname?: string
  source_member?: string
}

type BindingResult = typeof noBinding
export const noBinding = {
  token: '',
  /** The number was unknown, so a customer was registered. */
  is_register: false,
}

export interface TripartiteEndpoints {
  '/api/tripartite/mobile': {
    fields: OutsideAccount & BindingFields & { mobile: string; key: string; code: string }
    data: BindingResult
  }
  /** With the encrypted number from the platform. */
  '/api/tripartite/mobileauth': {
    fields: OutsideAccount & BindingFields & { iv: string; encryptedData: string }
    data: BindingResult
  }
}
