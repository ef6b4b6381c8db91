import { endpoint, typed } from '../../services/endpoint.ts'
import { noSmsCode, smsCode } from './contract.ts'

/** Endpoints by which members change their own mobile number and passwords. Codes go to the bound number unless stated. */

/** Sends a code to a new number. */
export const newMobileCode = smsCode('/api/member/bindmobliecode')
export const modifyMobile = endpoint('/api/member/modifymobile', {
  strict: true,
  fields: typed<{ mobile: string; captcha_id: string; captcha_code: string; code: string; key: string }>(),
})

/** For members without a password. */
export const ownPasswordCode = endpoint('/api/member/pwdmobliecode', {
  fields: typed<{ captcha_id: string; captcha_code: string }>(),
  data: noSmsCode,
  needs: 'key',
})
/** Takes the old password or, from a member without one, the code. */
export const modifyPassword = endpoint('/api/member/modifypassword', {
  strict: true,
  fields: typed<{ new_password: string; old_password: string; code: string; key: string }>(),
})

export const payPasswordCode = endpoint('/api/member/paypwdcode', { data: noSmsCode, needs: 'key' })
export const verifyPayPasswordCode = endpoint('/api/member/verifypaypwdcode', {
  strict: true,
  fields: typed<{ code: string; key: string }>(),
})
export const modifyPayPassword = endpoint('/api/member/modifypaypassword', {
  fields: typed<{ code: string; key: string; password: string }>(),
})
