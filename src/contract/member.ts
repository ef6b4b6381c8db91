import type { CustomerType } from './account'

/** Amounts and counts may be texts. */
export interface MemberInfo {
  member_id: number
  username: string
  /** 1: the account name can still be changed. */
  is_edit_username: number
  /** The name of the business; for staff their own name. */
  nickname: string
  realname: string
  /** 0 unknown, 1 male, otherwise female. */
  sex: number
  /** Seconds since the epoch. */
  birthday: number
  /** Empty while none is bound. */
  mobile: string
  /** 0 when no password is set. */
  password: number | string
  /** A path or address, or empty. */
  headimg: string
  /** 0 under review, 1 normal. */
  status: number

  member_level: number
  member_level_name: string
  /** 0: the level grows with purchases, otherwise it comes with a customer card. */
  member_level_type: number
  level_expire_time?: number
  growth: number | string
  point: number | string
  /** Refunds of sales returns, and the rest of the balance. */
  balance: number | string
  balance_money: number | string
  sign_days_series: number

  /** 0 customer, 1 salesman. */
  staff_type: number
  invite_code: string
  /** The customer's invoice clerk and salesman. */
  employeename: string
  employee_mobile: string
  salesman_name: string
  salesman_mobile: string
  /** The shop's phone number. */
  site_tel: string
  /** The type of business. */
  member_label_name: string
}

/** A PDF with the documents of the first sale to a customer. */
export interface FirstSaleDocument {
  url: string
  modify_time: string
}

/** The customer centre, as the shop's staff have set it up. */
export interface MemberIndexLayout {
  /** "default" for the app's theme, anything else for the colours and picture below. */
  topStyle: string
  bgColor: string
  textColor: string
  bgImg: string
  /** "palace" hides the menu. */
  menuStyle: string
  menuList: MemberMenuEntry[]
  /** A gap between the entries, unless "0" or empty. */
  insertGap: string | number
}

export interface MemberMenuEntry {
  text: string
  /** The icon's path. */
  img?: string
  /** A route or a web address. Without one the entry opens a mini program or dials a number. */
  url?: string
  appid?: string
  page?: string
  mobile?: string
  /** Hides the entry when this feature isn't available. */
  tag?: string
}

/** Orders by state. */
export interface OrderCounts {
  waitpay: number
  waitsend: number
  waitconfirm: number
  waitrate: number
  refunding: number
}

/** Qualifications by state. */
export interface QualificationCounts {
  wait: number
  wait_audit: number
  soon_expire: number
  expire: number
  audit_refuse: number
}

export interface QualificationWarning {
  name: string
  /** 10 to upload, 20 waiting for the audit, 40 refused, 50 about to expire, 60 expired. */
  show_state: number
  /** How long it is still valid, when about to expire. */
  state_text: string
}

/** The customer that a salesman orders for. */
export interface BoundCustomer {
  username: string
  nickname: string
  balance_money: number | string
  employeename: string
  member_label: number | string
  member_label_name: string
}

export interface EvaluateConfig {
  evaluate_audit: number
  evaluate_show: number
  /** 1: customers can rate what they have bought. */
  evaluate_status: number
}

export interface MemberEndpoints {
  /** `qualifications_url` is an empty list when there is no document. */
  '/api/member/info': { data: MemberInfo; extra: { qualifications_url: FirstSaleDocument | [] } }
  '/api/member/memberBusinessScope': { data: { business_scope: string }[] }
  '/api/MemberLabel/lists': { data: CustomerType[] }
  '/api/diyview/memberindex': { data: MemberIndexLayout }
  '/api/qualification/qualificationEarlyWarning': {
    data: { qualifications: QualificationWarning[]; stat: QualificationCounts }
  }

  /** `order_status`: the states, joined by ",". */
  '/api/order/num': { fields: { order_status: string }; data: OrderCounts }
  '/api/goodsevaluate/config': { data: EvaluateConfig }
  /** `code` 0: may redeem pickup codes. */
  '/api/verify/checkisverifier': { data: unknown }
  '/coupon/api/coupon/num': { data: number }
  '/supermember/api/membercard/firstcard': { data: { level_name: string } | null }
  '/api/membersignin/getSignStatus': { data: { is_use: number } }
  '/api/memberwithdraw/config': { data: { is_use: number } }
  '/fenxiao/api/config/basics': { data: { level: number } }

  /** Null when the salesman isn't bound to a customer. */
  '/staff/api/salesmanAgent/getAgent': { data: { cusMember: BoundCustomer } | null }
  '/staff/api/salesmanAgent/changeMemberType': { fields: { member_label_id: number }; data: unknown }
}
