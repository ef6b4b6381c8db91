import { anything, asSent, optional } from '../../platform/json.ts'
import { endpoint, typed, type NoFields } from '../../services/endpoint.ts'
import { noCustomerType } from '../account/contract.ts'
import { noMemberLevel } from './levels/contract.ts'

export type MemberInfo = typeof noMember
export const noMember = {
  member_id: 0,
  username: '',
  /** 1: the account name can still be changed. */
  is_edit_username: 0,
  /** The name of the business; for staff their own name. */
  nickname: '',
  realname: '',
  /** 0 unknown, 1 male, otherwise female. */
  sex: 0,
  /** Seconds since the epoch. */
  birthday: 0,
  /** Empty while none is bound. */
  mobile: '',
  /** 1 when a password is set, otherwise 0. */
  password: 0,
  /** A path or address, or empty. */
  headimg: '',
  /** 0 under review, 1 normal. */
  status: -1,

  member_level: 0,
  member_level_name: '',
  /** 0: the level grows with purchases, otherwise it comes with a customer card. */
  member_level_type: 0,
  member_level_info: optional(noMemberLevel),
  /** When the customer card ends, in seconds. */
  level_expire_time: 0,
  growth: 0,
  point: 0,
  /** Refunds of sales returns, and the rest of the balance. */
  balance: '',
  balance_money: '',
  sign_days_series: 0,

  /** 0 customer, 1 salesman. */
  staff_type: -1,
  invite_code: '',
  /** The customer's invoice clerk and salesman. */
  employeename: '',
  employee_mobile: '',
  salesman_name: '',
  salesman_mobile: '',
  /** The shop's phone number. */
  site_tel: '',
  /** The type of business. */
  member_label_name: '',
}

/** A PDF with the documents of the first sale to a customer. */
export type FirstSaleDocument = typeof noFirstSaleDocument
export const noFirstSaleDocument = { url: '', modify_time: '' }

export type MemberMenuEntry = typeof noMenuEntry
export const noMenuEntry = {
  text: '',
  /** The icon's path. */
  img: '',
  /** A route or a web address. Without one the entry opens a mini program or dials a number. */
  url: '',
  appid: '',
  page: '',
  mobile: '',
  /** Hides the entry when this feature isn't available. */
  tag: '',
}

/** The customer centre, as the shop's staff have set it up. */
export type MemberIndexLayout = typeof usualMemberIndex
export const usualMemberIndex = {
  /** "default" for the app's theme, anything else for the colours and picture below. */
  topStyle: 'default',
  bgColor: '#ff454f',
  textColor: '#fff',
  bgImg: '',
  /** "palace" hides the menu. */
  menuStyle: 'palace',
  menuList: [noMenuEntry],
  /** A gap between the entries, unless "0" or empty. */
  insertGap: '0',
}

/** Orders by state. */
export type OrderCounts = typeof noOrders
export const noOrders = { waitpay: 0, waitsend: 0, waitconfirm: 0, waitrate: 0, refunding: 0 }

/** Qualifications by state. */
export type QualificationCounts = typeof noQualifications
export const noQualifications = { wait: 0, wait_audit: 0, soon_expire: 0, expire: 0, audit_refuse: 0 }

export type QualificationWarning = typeof noWarning
const noWarning = {
  name: '',
  /** 10 to upload, 20 waiting for the audit, 40 refused, 50 about to expire, 60 expired. */
  show_state: 0,
  /** How long it is still valid, when about to expire. */
  state_text: '',
}

/**
 * Ask by `requestMember`: it only keeps whether there is a password, while the shop may send more in `password`.
 * `qualifications_url` is an empty list when there is no document.
 */
export const memberInfo = endpoint('/api/member/info', {
  data: optional({ ...noMember, password: asSent }),
  extra: { qualifications_url: noFirstSaleDocument },
})
/** The member's own id, for shared links. */
export const memberId = endpoint('/api/member/id', { data: 0 })
export const memberBusinessScope = endpoint('/api/member/memberBusinessScope', {
  strict: true,
  data: [{ business_scope: '' }],
})
export const memberLabels = endpoint('/api/MemberLabel/lists', { strict: true, data: [noCustomerType] })
export const memberIndex = endpoint('/api/diyview/memberindex', {
  strict: true,
  data: optional(usualMemberIndex),
})
export const qualificationWarnings = endpoint('/api/qualification/qualificationEarlyWarning', {
  strict: true,
  data: { qualifications: [noWarning], stat: noQualifications },
})

/** `order_status`: the states, joined by ",". */
export const orderCounts = endpoint('/api/order/num', {
  strict: true,
  fields: typed<{ order_status: string }>(),
  data: noOrders,
})
/** Only members who may redeem the codes of orders get `code` 0 and data. */
export const checkIsVerifier = endpoint('/api/verify/checkisverifier', { strict: true, data: anything })
export const couponCount = endpoint('/coupon/api/coupon/num', { strict: true, data: 0 })
export const noCard = { level_name: '' }
export const firstCard = endpoint('/supermember/api/membercard/firstcard', { strict: true, data: noCard })
export const signStatus = endpoint('/api/membersignin/getSignStatus', { strict: true, data: { is_use: 0 } })
export const withdrawConfig = endpoint('/api/memberwithdraw/config', { data: { is_use: 0 } })
/** `level`: how many distributors above a buyer earn from that buyer's orders. `is_examine`: the operator checks applications. */
export const fenxiaoBasics = endpoint('/fenxiao/api/config/basics', {
  mayGet: true,
  fields: typed<NoFields>(),
  data: { level: 0, is_examine: false },
})

export const changeMemberType = endpoint('/staff/api/salesmanAgent/changeMemberType', {
  strict: true,
  changes: true,
  fields: typed<{ member_label_id: number }>(),
})

/** Members change their own data, one field at a time. */
export const modifyUsername = endpoint('/api/member/modifyusername', {
  strict: true,
  fields: typed<{ username: string }>(),
})
export const modifyNickname = endpoint('/api/member/modifynickname', {
  strict: true,
  fields: typed<{ nickname: string }>(),
})
export const modifyRealname = endpoint('/api/member/modifyrealname', {
  strict: true,
  fields: typed<{ realname: string }>(),
})
export const modifySex = endpoint('/api/member/modifysex', { strict: true, fields: typed<{ sex: number }>() })
/** In seconds since the epoch, at midnight. */
export const modifyBirthday = endpoint('/api/member/modifybirthday', {
  strict: true,
  fields: typed<{ birthday: number }>(),
})
export const modifyHeadimg = endpoint('/api/member/modifyheadimg', {
  strict: true,
  fields: typed<{ headimg: string }>(),
})
