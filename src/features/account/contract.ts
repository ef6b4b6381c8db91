export type RegisterConfig = typeof noRegisterConfig
export const noRegisterConfig = {
  /** Contains "username", "mobile" or both; empty when registration is closed. */
  register: '',
  /** Contains "username", "mobile" or both. */
  login: '',
  /** The minimum length, or 0. */
  pwd_len: 0,
  /** Contains any of "number", "letter", "upper_case" and "symbol". */
  pwd_complexity: '',
  third_party: 0,
  /** An outside account must be bound to a mobile number. */
  bind_mobile: 0,
}

/** `content` is HTML. */
export type AgreementText = typeof noAgreement
export const noAgreement = { title: '', content: '' }

/** `img` is a `data:` URL. */
export type Captcha = typeof noCaptcha
export const noCaptcha = { id: '', img: '' }

/** A type of business, such as a pharmacy or a clinic. */
export type CustomerType = typeof noCustomerType
export const noCustomerType = { label_id: 0, label_name: '' }

export type Salesman = typeof noSalesman
export const noSalesman = { salesman_id: 0, username: '', nickname: '' }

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

interface SmsCodeEndpoint {
  fields: SmsCodeFields
  /** Identifies the code when it is checked. */
  data: { key: string }
}

interface LoginFields extends CaptchaFields {
  source_member?: string
}

type LoginResult = Partial<typeof noLogin>
export const noLogin = {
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

export interface AccountEndpoints {
  '/api/register/config': { data: { value: RegisterConfig } }
  '/api/config/getCaptchaConfig': { data: { data: { value: { shop_reception_login: number } } } }
  '/api/captcha/captcha': { fields: { captcha_id: string }; data: Captcha }
  '/api/register/aggrement': { data: AgreementText }
  '/api/register/privacy': { data: AgreementText }

  '/api/login/mobileCode': SmsCodeEndpoint
  '/api/register/mobileCode': SmsCodeEndpoint
  '/api/findpassword/mobilecode': SmsCodeEndpoint
  '/api/tripartite/mobileCode': SmsCodeEndpoint

  '/api/login/login': { fields: LoginFields & { username: string; password: string }; data: LoginResult }
  '/api/login/mobile': {
    fields: LoginFields & { mobile: string; key: string; code: string }
    data: LoginResult
  }

  '/api/register/labellist': { data: { list: CustomerType[] } }
  '/api/register/username': { fields: RegistrationFields; data: LoginResult }
  '/staff/api/Salesman/infoById': { fields: { salesman_id: string }; data: Salesman | null }
  /** Answers with a bare list. */
  '/api/member/getFenXiaoList': { fields: { key: string }; data: Salesman[] }

  /** `code` 0: no account has this number. */
  '/api/member/checkmobile': { fields: { mobile: string }; data: unknown }
  '/api/findpassword/mobile': {
    fields: { mobile: string; code: string; key: string; password: string }
    data: unknown
  }
}

/** The endpoints that send a code to a mobile number. */
export type SmsCodePath = {
  [P in keyof AccountEndpoints]: AccountEndpoints[P] extends SmsCodeEndpoint ? P : never
}[keyof AccountEndpoints]
