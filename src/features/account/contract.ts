import { anything, asSent, optional } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'

export type RegisterConfig = typeof noRegisterConfig
export const noRegisterConfig = {
  /** Contains "username", "mobile" or both; empty when registration is closed. */
  register: '',
  /** Contains "username", "mobile" or both. */
  login: '',
  /** The minimum length, or 0. */
  pwd_len: 0,
  /** A text or list with any of "number", "letter", "upper_case" and "symbol". */
  pwd_complexity: anything,
  third_party: 0,
  /** An outside account must be bound to a mobile number. */
  bind_mobile: 0,
}

/** `content` is HTML. */
export type AgreementText = typeof noAgreement
const noAgreement = { title: '', content: '' }

/** `img` is a `data:` URL. */
export type Captcha = typeof noCaptcha
const noCaptcha = { id: '', img: '' }

/** A type of business, such as a pharmacy or a clinic. */
export type CustomerType = typeof noCustomerType
export const noCustomerType = { label_id: 0, label_name: '' }

export type Salesman = typeof noSalesman
const noSalesman = { salesman_id: 0, username: '', nickname: '' }

/** Absent when no captcha was needed. */
export interface CaptchaFields {
  captcha_id?: string
  captcha_code?: string
}

interface SmsCodeFields {
  mobile: string
  captcha_id: string
  captcha_code: string
}

interface LoginFields extends CaptchaFields {
  source_member?: string
}

export interface PasswordFields extends LoginFields {
  username: string
  password: string
}

/** For switching to a different account of the same owner. */
export interface SwitchFields {
  member_id: number
  switch: 1
}

const noLogin = {
  token: '',
  /** 1: a gift for registering is waiting. */
  can_receive_registergift: 0,
}

export interface RegistrationFields extends LoginFields {
  app_type: 'weapp'
  username: string
  password: string
  realname: string
  nickname: string
  mobile: string
  member_label: string | number
  member_label_name: string
  province_id?: string | number
  city_id?: string | number
  district_id?: string | number
  full_address: string
  /** The delivery address; not for salesmen. */
  address?: string
  /** The chosen salesman's name and id, or 0. */
  inputfenxiao_name?: string
  parent_id?: number
  invitation_code?: string
  /** The SMS code; only for salesmen. */
  key?: string
  code?: string
}

export const registerConfig = endpoint('/api/register/config', {
  needs: 'value',
  data: { value: optional(noRegisterConfig) },
})
export const captchaConfig = endpoint('/api/config/getCaptchaConfig', {
  data: { data: { value: { shop_reception_login: asSent } } },
})
export const captcha = endpoint('/api/captcha/captcha', {
  fields: typed<{ captcha_id: string }>(),
  data: noCaptcha,
  needs: 'img',
})

/** An agreement may lack a text. Users can accept it all the same. */
export const agreement = (path: string) => endpoint(path, { data: noAgreement })
export type AgreementEndpoint = ReturnType<typeof agreement>
export const userAgreement = agreement('/api/register/aggrement')
export const privacyPolicy = agreement('/api/register/privacy')

/** The key is sent back together with the code. */
export const noSmsCode = { key: '' }

/** Sends a code to a mobile number. */
export const smsCode = (path: string) =>
  endpoint(path, { fields: typed<SmsCodeFields>(), data: noSmsCode, needs: 'key' })
export type SmsCodeEndpoint = ReturnType<typeof smsCode>
export const loginCode = smsCode('/api/login/mobileCode')
export const registerCode = smsCode('/api/register/mobileCode')
export const passwordCode = smsCode('/api/findpassword/mobilecode')
export const bindingCode = smsCode('/api/tripartite/mobileCode')

export const loginByAccount = endpoint('/api/login/login', {
  fields: typed<PasswordFields>(),
  data: noLogin,
  needs: 'token',
})
/** One of the accounts of an owner, who switches between them without a password. */
const noLinkedAccount = { member_id: 0, nickname: '', mobile: '', is_current_member: 0 }
export const linkedAccounts = endpoint('/multiaccount/api/MultiAccount/lists', {
  fields: typed<PageFields>(),
  data: { group_list: [noLinkedAccount] },
})
export const switchAccount = endpoint(loginByAccount.path, {
  fields: typed<SwitchFields>(),
  data: noLogin,
  needs: 'token',
})

export const loginByMobile = endpoint('/api/login/mobile', {
  fields: typed<LoginFields & { mobile: string; key: string; code: string }>(),
  data: noLogin,
  needs: 'token',
})

export const customerTypes = endpoint('/api/register/labellist', { data: { list: [noCustomerType] } })
export const register = endpoint('/api/register/username', {
  fields: typed<RegistrationFields>(),
  data: noLogin,
  unsure: ['can_receive_registergift'],
  needs: 'token',
})
export const salesmanById = endpoint('/staff/api/Salesman/infoById', {
  fields: typed<{ salesman_id: string }>(),
  data: optional(noSalesman),
})
export const findSalesmen = endpoint('/api/member/getFenXiaoList', {
  fields: typed<{ key: string }>(),
  data: [noSalesman],
  bare: true,
})

/** `code` 0: no account has this number. */
export const checkMobile = endpoint('/api/member/checkmobile', { fields: typed<{ mobile: string }>() })
export const newPassword = endpoint('/api/findpassword/mobile', {
  strict: true,
  fields: typed<{ mobile: string; code: string; key: string; password: string }>(),
})
