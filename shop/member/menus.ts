/*
 * Holds the menu of the member page for each role and wraps it in the page's fixed look. `entry`
 * fills in the defaults of a menu line, and the lines that several roles share are constants
 * placed into more than one menu. `memberIndexLayout` then picks the list by role.
 */
import {
  noMenuEntry,
  type MemberIndexLayout,
  type MemberMenuEntry,
} from '../../src/features/member/contract.ts'
import type { Member } from '../account/members.ts'

/**
 * The text also names the image file, so a renamed entry needs an image under the new name. Fields
 * not given here keep the values of `noMenuEntry`.
 */
const entry = (text: string, url: string, tag = ''): MemberMenuEntry => ({
  ...noMenuEntry,
  text,
  url,
  tag,
  img: `upload/app/menu/${text}.png`,
})

/** For members who manage sales-control zones. */
const zones = entry('控销管理', '/tosubcontract/membersalControl/index/index')
/**
 * In the menus of customers and salesmen, but not of agents.
 */
const verification = entry('核销台', '/otherpages/verification/index/index', 'verifier')

/** Salesmen see the bookings of the customer being served. */
const presales = entry('预售订单', '/promotionpages/presale/order_list/order_list')

/**
 * Spread at the end of each role's menu. The contact entry has an empty address and carries a
 * phone number instead.
 */
const forEveryone = [
  entry('帮助中心', '/otherpages/help/list/list'),
  { ...entry('联系客服', ''), mobile: '400-000-0000' },
  entry('关于我们', '/tosubcontract/aboutus/index/index'),
]

/**
 * The record type demands a menu for each role, so a new role does not compile until it has one
 * here.
 */
const menus: Record<Member['role'], MemberMenuEntry[]> = {
  customer: [
    entry('收货地址', '/otherpages/member/address/address'),
    entry('我的关注', '/otherpages/member/collection/collection'),
    entry('我的足迹', '/otherpages/member/footprint/footprint'),
    entry('发票列表', '/otherpages/member/invoiceList/invoiceList'),
    entry('我的拼单', '/promotionpages/pintuan/my_spell/my_spell'),
    entry('我的砍价', '/promotionpages/bargain/my_bargain/my_bargain'),
    entry('我的拼团返利', '/promotionpages/rebate/rebate/my_rebate'),
    presales,
    entry('每日签到', '/otherpages/member/signin/signin', 'membersignin'),
    entry('邀请有礼', '/otherpages/member/invite_friends/invite_friends', 'memberrecommend'),
    entry('分销中心', '/otherpages/fenxiao/index/index', 'fenxiao'),
    entry('控销专区', '/tosubcontract/salControl/index/index'),
    entry('余额提现', '/otherpages/member/withdrawal/withdrawal', 'memberwithdraw'),
    verification,
    ...forEveryone,
  ],
  salesman: [
    entry('业务中心', '/subcontractingPages/business/business'),
    entry('邀请客户', '/subcontractingPages/qrcodeInvitation/qrcodeInvitation?ifSalesman=true'),
    entry('客户订单', '/tosubcontract/customerorder/list/list'),
    presales,
    entry('品种信息', '/tosubcontract/varieties/list/list'),
    entry('签到记录', '/tosubcontract/history/history'),
    zones,
    verification,
    ...forEveryone,
  ],
  agent: [entry('业务中心', '/subcontractingPages/business/business'), zones, ...forEveryone],
}

/**
 * The default role serves visitors who are not logged in: they have no role and see the customer's
 * menu. `menuList` is the shared array itself, not a copy, so callers must not change it.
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
