/** How the platform lets people register and log in. */
export interface RegisterConfig {
  /** Names the ways to register: "username", "mobile". Empty: registration is closed. */
  register: string
  /** Names the ways to log in: "username", "mobile". */
  login: string
  /** The shortest password; 0 for any length. */
  pwd_len: number | string
  /** Names what a password must hold: "number", "letter", "upper_case", "symbol". */
  pwd_complexity: string | string[]
  third_party?: number
  /** An outside account must be bound to a mobile number. */
  bind_mobile?: number
}

/** An agreement that the platform has written; `content` is HTML. */
export interface AgreementText {
  title: string
  content: string
}

export interface Captcha {
  id: string
  /** A data address. */
  img: string
}

/** What a customer does for a living. */
export interface CustomerType {
  label_id: number
  label_name: string
}

export interface Salesman {
  salesman_id: number
  username: string
  nickname?: string
}

/** The captcha that was shown, and what the user read in it; absent where none was. */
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
  /** The key under which the code is checked later. */
  data: { key: string }
}

interface LoginFields extends CaptchaFields {
  source_member?: string
}

export interface LoginResult {
  token: string
  /** 1: a gift for registering is waiting. */
  can_receive_registergift?: number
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
  /** Where the goods go; a salesman has none. */
  address?: string
  /** The superior salesman as the form names him, and his id; 0 for none. */
  inputfenxiao_name?: string
  parent_id?: number
  invitation_code?: string
  /** A salesman proves his number. */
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
  /** Answers with the bare list. */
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
