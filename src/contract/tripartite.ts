import type { CaptchaFields } from './account'

/** What is known of someone who came through an outside account. */
export type OutsideAccount = Partial<Record<string, string>>

/** The outside account's own fields travel beside these. */
interface BindingFields extends CaptchaFields {
  headimg?: string
  nickname?: string
  source_member?: string
}

export interface BindingResult {
  token: string
  /** The number was new to the shop, so a customer has been registered. */
  is_register?: boolean
}

export interface TripartiteEndpoints {
  '/api/tripartite/mobile': {
    fields: OutsideAccount & BindingFields & { mobile: string; key: string; code: string }
    data: BindingResult
  }
  /** With a number that the platform itself hands over, encrypted. */
  '/api/tripartite/mobileauth': {
    fields: OutsideAccount & BindingFields & { iv: string; encryptedData: string }
    data: BindingResult
  }
}
