/*
 * Supplies what the member page shows: the member's standing, the invoice clerk and a menu that
 * depends on the role. Standings fall back in steps, from a customer's own entry to the
 * newcomer's, with a separate one for staff. The objects are handed out as they are, not copied,
 * so changing a returned standing or menu would change it for everyone who shares it.
 */
import {
  noMenuEntry,
  noOrders,
  type MemberIndexLayout,
  type MemberMenuEntry,
  type OrderCounts,
} from '../../src/features/member/contract.ts'
import type { Member } from '../members.ts'

/** A customer's level, balances, points, coupons and order counts. */
interface Standing {
  member_level_name: string
  /**
   * Amounts are strings with two decimals, unlike points and coupons.
   */
  balance: string
  balance_money: string
  point: number
  coupons: number
  orders: OrderCounts
}

/**
 * Partial makes a lookup possibly undefined, so the compiler insists on the fallback in
 * standingOf.
 */
const standings: Partial<Record<number, Standing>> = {
  101: {
    member_level_name: '金牌客户',
    balance: '126.50',
    balance_money: '8640.00',
    point: 12680,
    coupons: 6,
    orders: { waitpay: 1, waitsend: 3, waitconfirm: 12, waitrate: 128, refunding: 1 },
  },
}

/** With the gifts for registering. */
const newcomer: Standing = {
  member_level_name: '普通客户',
  balance: '0.00',
  balance_money: '10.00',
  point: 200,
  coupons: 2,
  orders: noOrders,
}

/**
 * Spread from the newcomer, then stripped of level and gifts.
 */
const staff: Standing = { ...newcomer, member_level_name: '', balance_money: '0.00', point: 0, coupons: 0 }

/**
 * Customer 101 gets the entry above and customer 103 the newcomer's. The role is tested first, so
 * a salesman or agent gets the staff standing whatever the id.
 */
export const standingOf = ({ member_id, role }: Member): Standing =>
  role === 'customer' ? (standings[member_id] ?? newcomer) : staff

/** Writes the invoices of all customers. */
export const clerk = { employeename: '沈佳', employee_mobile: '13800000020' }

/**
 * The text also names the picture, as in upload/app/menu/收货地址.png, so a renamed entry needs a
 * renamed picture.
 */
const entry = (text: string, url: string, tag = ''): MemberMenuEntry => ({
  ...noMenuEntry,
  text,
  url,
  tag,
  img: `upload/app/menu/${text}.png`,
})

/**
 * The second entry has a phone number in place of a page, so its url is empty.
 */
const forEveryone = [
  entry('帮助中心', '/otherpages/help/list/list'),
  { ...entry('联系客服', ''), mobile: '400-000-0000' },
  entry('关于我们', '/tosubcontract/aboutus/index/index'),
]

/**
 * The Record type demands a menu for each role.
 */
const menus: Record<Member['role'], MemberMenuEntry[]> = {
  customer: [
    entry('收货地址', '/otherpages/member/address/address'),
    entry('我的关注', '/otherpages/member/collection/collection'),
    entry('我的足迹', '/otherpages/member/footprint/footprint'),
    entry('发票列表', '/otherpages/member/invoiceList/invoiceList'),
    entry('每日签到', '/otherpages/member/signin/signin', 'membersignin'),
    entry('邀请有礼', '/otherpages/member/invite_friends/invite_friends', 'memberrecommend'),
    entry('余额提现', '/otherpages/member/withdrawal/withdrawal', 'memberwithdraw'),
    entry('核销台', '/otherpages/verification/index/index', 'verifier'),
    ...forEveryone,
  ],
  salesman: [
    entry('业务中心', '/subcontractingPages/business/business'),
    entry('邀请客户', '/subcontractingPages/qrcodeInvitation/qrcodeInvitation?ifSalesman=true'),
    ...forEveryone,
  ],
  agent: [entry('业务中心', '/subcontractingPages/business/business'), ...forEveryone],
}

/**
 * Without a role, the customer's menu is used.
 */
export const memberIndexLayout = (role: Member['role'] = 'customer'): MemberIndexLayout => ({
  topStyle: 'custom',
  bgColor: '#1264c8',
  textColor: '#ffffff',
  bgImg: 'upload/app/member/index/member_bg.png',
  menuStyle: 'list',
  menuList: menus[role],
  insertGap: '0',
})
