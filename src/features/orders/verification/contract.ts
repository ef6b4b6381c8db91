import { assumedPaths } from '../../../assumed.ts'
import { asSent } from '../../../platform/json.ts'
import { endpoint, typed, pageOf, type PageFields } from '../../../services/endpoint.ts'

/** Staff redeem the codes with which customers collect goods and use services. */

interface CodeField {
  verify_code: string
}

/** What is behind a code. Times are in seconds. */
export type VerifyInfo = typeof noVerifyInfo
const noVerifyInfo = {
  item_array: [{ img: '', name: '', price: '', num: 0, all: '' }],
  remark_array: [{ title: '', value: '' }],
  verify_type_name: '',
  /** 0: can still be redeemed. */
  is_verify: asSent,
  verifier_name: '',
  verify_time: 0,
}
export const verifyInfo = endpoint('/api/verify/verifyInfo', {
  fields: typed<CodeField>(),
  data: noVerifyInfo,
})
export const redeem = endpoint(assumedPaths.redeem, { fields: typed<CodeField>() })

/** The kinds of codes, each `{ name }` by its key. */
const noTypes: Record<string, unknown> = {}
export const verifyTypes = endpoint('/api/verify/getVerifyType', { data: noTypes })

export type VerifyRecord = typeof noVerifyRecord
const noVerifyRecord = {
  verify_code: '',
  verifier_name: '',
  verify_time: 0,
  item_array: [{ img: '', name: '', num: 0, price: '' }],
}
export const verifyRecords = endpoint('/api/verify/lists', {
  fields: typed<PageFields & { verify_type: string }>(),
  data: pageOf(noVerifyRecord),
})
