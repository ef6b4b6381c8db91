import { endpoint, typed } from '../../services/endpoint.ts'
import type { CaptchaFields } from './contract.ts'

/** The record of an outside account. */
type OutsideAccount = Partial<Record<string, string>>
export const noOutsideAccount: OutsideAccount = {}

/** Sent together with the outside account's own fields. */
interface BindingFields extends CaptchaFields {
  headimg?: string
  nickname?: string
  source_member?: string
}

const noBinding = {
  token: '',
  /** The number was unknown, so a customer was registered. */
  is_register: false,
}

export const bindMobile = endpoint('/api/tripartite/mobile', {
  fields: typed<OutsideAccount & BindingFields & { mobile: string; key: string; code: string }>(),
  data: noBinding,
  needs: 'token',
})
