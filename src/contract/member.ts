import type { CustomerType } from './account'

/** The account that is logged in. An amount or a count may arrive as text. */
export interface MemberInfo {
  member_id: number
  username: string
  /** 1 while the account name may still be changed. */
  is_edit_username: number
  /** A customer's business, or how one of the shop's own people is called. */
  nickname: string
  realname: string
  /** 0 not told, 1 male, any other female. */
  sex: number
  /** Seconds since the epoch. */
  birthday: number
  /** Empty while none is bound. */
  mobile: string
  /** Says only whether there is one: 0 for none. */
  password: number | string
  /** The path or address of the portrait; empty without one. */
  headimg: string
  /** 0 is still being reviewed, 1 is normal. */
  status: number

  member_level: number
  member_level_name: string
  /** 0 for a level that grows with purchases, any other for a customer card. */
  member_level_type: number
  level_expire_time?: number
  growth: number | string
  point: number | string
  /** What was refunded for sales returns, and what else can be spent. */
  balance: number | string
  balance_money: number | string
  sign_days_series: number

  /** 0 a customer, 1 a salesman. */
  staff_type: number
  invite_code: string
  /** Who writes the customer's invoices, and who serves him. */
  employeename: string
  employee_mobile: string
  salesman_name: string
  salesman_mobile: string
  /** The shop's telephone. */
  site_tel: string
  /** What the customer does for a living. */
  member_label_name: string
}

/** The papers under which the shop first supplied a customer, as one PDF. */
export interface FirstSaleDocument {
  url: string
  modify_time: string
}

/** What the shop's staff have set up for the customer centre. */
export interface MemberIndexLayout {
  /** "default" follows the app's theme; any other takes the colours and the picture below. */
  topStyle: string
  bgColor: string
  textColor: string
  bgImg: string
  /** "palace" has no menu; any other lists it. */
  menuStyle: string
  menuList: MemberMenuEntry[]
  /** Whether there is a gap between the entries: "0" or empty for none. */
  insertGap: string | number
}

export interface MemberMenuEntry {
  text: string
  /** The path of the icon. */
  img?: string
  /** A route or a web address; without one a mini program or a number to dial. */
  url?: string
  appid?: string
  page?: string
  mobile?: string
  /** The feature without which the entry is left out. */
  tag?: string
}

/** How many orders there are in each state. */
export interface OrderCounts {
  waitpay: number
  waitsend: number
  waitconfirm: number
  waitrate: number
  refunding: number
}

/** How many of a customer's qualifications are in each state that asks for attention. */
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
  /** For one about to expire: how long it is still valid. */
  state_text: string
}

/** The customer for whom a salesman orders. */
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
  /** 1: customers can evaluate what they have bought. */
  evaluate_status: number
}

export interface MemberEndpoints {
  /** `qualifications_url` is an empty list for a customer without the document. */
  '/api/member/info': { data: MemberInfo; extra: { qualifications_url: FirstSaleDocument | [] } }
  '/api/member/memberBusinessScope': { data: { business_scope: string }[] }
  '/api/MemberLabel/lists': { data: CustomerType[] }
  '/api/diyview/memberindex': { data: MemberIndexLayout }
  '/api/qualification/qualificationEarlyWarning': {
    data: { qualifications: QualificationWarning[]; stat: QualificationCounts }
  }

  /** `order_status` names the states, joined by ",". */
  '/api/order/num': { fields: { order_status: string }; data: OrderCounts }
  '/api/goodsevaluate/config': { data: EvaluateConfig }
  /** `code` 0: the member may redeem pickup codes. */
  '/api/verify/checkisverifier': { data: unknown }
  '/coupon/api/coupon/num': { data: number }
  '/supermember/api/membercard/firstcard': { data: { level_name: string } | null }
  '/api/membersignin/getSignStatus': { data: { is_use: number } }
  '/api/memberwithdraw/config': { data: { is_use: number } }
  '/fenxiao/api/config/basics': { data: { level: number } }

  /** Nothing for a salesman who orders for nobody at present. */
  '/staff/api/salesmanAgent/getAgent': { data: { cusMember: BoundCustomer } | null }
  '/staff/api/salesmanAgent/changeMemberType': { fields: { member_label_id: number }; data: unknown }
}
