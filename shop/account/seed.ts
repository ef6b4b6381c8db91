/*
 * Supplies the data the shop starts with: the registration settings, the types of business, the
 * reward for new customers and the member accounts. `seedMembers` puts the accounts together from
 * three sources: those written out in full, the short list of colleagues and the customers from
 * `clients.ts`. Registration times count back from the moment of the call.
 */
import type { CustomerType, RegisterConfig } from '../../src/features/account/contract.ts'
import { clientMembers } from './clients.ts'
import type { Member } from './members.ts'
import { hashPassword } from './passwords.ts'

/**
 * `register` decides which role the registration route creates: with "username" in it, customers.
 * The `pwd_` fields reach new passwords through `hashNewPassword`.
 */
export const registerConfig: RegisterConfig = {
  register: 'username',
  login: 'mobile,username',
  pwd_len: 8,
  pwd_complexity: 'number,letter',
  third_party: 0,
  bind_mobile: 0,
}

/**
 * Ids follow the position, from 1: 诊所 is third and gets 3. Members store the name and not the id,
 * so a renamed type doesn't change existing members.
 */
export const customerTypes: CustomerType[] = [
  '单体药店',
  '连锁药店',
  '诊所',
  '乡镇卫生院',
  '社区卫生服务中心',
  '民营医院',
  '医药公司',
].map((label_name, index) => ({ label_id: index + 1, label_name }))

/** For new customers. The coupons are the ids of their types, joined by ",". */
export const registerReward = {
  point: 200,
  growth: 50,
  balance: '10',
  coupons: '1,4',
}

/**
 * Hashed directly by `seedMembers`, without the rules that `hashNewPassword` applies to members'
 * own choices.
 */
const password = 'mall2026'

/** Accounts to log in with. */
export const seedAccounts = [
  { who: '客户，资质已审核', username: 'kangning', password },
  { who: '客户，可采购全部商品', username: 'jiren', password },
  { who: '客户，资质未审核', username: 'xinyuan', password },
  { who: '客户，资质待审核', username: 'baihe', password },
  { who: '销售员', username: 'linxiao', password },
  { who: '销售经理', username: 'heshuting', password },
  { who: '全国代理', username: 'quanguo', password },
]

/** The other salesmen. `staff/positions.ts` says who leads whom. */
const colleagues = [
  [17, 'linjiayi', '林佳怡'],
  [18, 'zhaomingyuan', '赵明远'],
  [19, 'heshuting', '何淑婷'],
  [21, 'sunhaoran', '孙浩然'],
  [22, 'qiansiyu', '钱思雨'],
  [23, 'zhouzimo', '周子墨'],
  [24, 'wuyutong', '吴雨桐'],
  [25, 'zhengyifan', '郑一凡'],
] as const

/**
 * Builds new objects on each call, so changes to one list of members don't reach another.
 */
export function seedMembers(): Member[] {
  // Hashed once for all accounts, since scrypt is slow by design. They share a salt until a member
  // changes the password, which creates a new one.
  const hashed = hashPassword(password)
  // The registration time is left out here and added to all of these at the end.
  const known: Omit<Member, 'reg_time'>[] = [
    {
      member_id: 101,
      username: 'kangning',
      password: hashed,
      role: 'customer',
      parent_id: 15,
      nickname: '康宁大药房',
      realname: '周康宁',
      mobile: '13800000101',
      member_label_name: '单体药店',
      group: 1,
    },
    {
      member_id: 102,
      username: 'xinyuan',
      password: hashed,
      role: 'customer',
      parent_id: 15,
      nickname: '新源诊所',
      realname: '吴新源',
      mobile: '13800000102',
      member_label_name: '诊所',
    },
    {
      member_id: 103,
      username: 'baihe',
      password: hashed,
      role: 'customer',
      parent_id: 15,
      nickname: '百合药店',
      realname: '李百合',
      mobile: '13800000103',
      member_label_name: '单体药店',
    },
    {
      member_id: 104,
      username: 'jiren',
      password: hashed,
      role: 'customer',
      parent_id: 15,
      nickname: '济仁诊所',
      realname: '孙济仁',
      mobile: '13800000104',
      member_label_name: '诊所',
      // The birthday is always today, so that there is a gift to see.
      birthday: Math.floor(new Date().setFullYear(1984) / 1000),
    },
    {
      member_id: 105,
      username: 'kangning_xi',
      // The owner logs in to the first account and switches to this one.
      password: '',
      role: 'customer',
      parent_id: 15,
      nickname: '康宁大药房城西店',
      realname: '',
      mobile: '',
      member_label_name: '单体药店',
      is_edit_username: 1,
      group: 1,
    },
    {
      member_id: 15,
      username: 'linxiao',
      password: hashed,
      role: 'salesman',
      nickname: '林晓',
      realname: '林晓',
      mobile: '13800000015',
    },
    ...colleagues.map(([member_id, username, realname]) => ({
      member_id,
      username,
      password: hashed,
      role: 'salesman' as const,
      nickname: realname,
      realname,
      mobile: `138000000${member_id}`,
    })),
    {
      member_id: 16,
      username: 'quanguo',
      password: hashed,
      role: 'agent',
      nickname: '全国代理',
      realname: '陈全',
      mobile: '13800000016',
    },
  ]
  // 800 days, or 69,120,000 seconds, ago. That is before the oldest entry in `clients.ts`, which
  // registered 720 days ago.
  const reg_time = Math.floor(Date.now() / 1000) - 800 * 86_400
  // Ids must be unique over both parts, as lookups take the first match: 15 to 19, 21 to 25 and
  // 101 to 105 here, 106 and up from `clientMembers`.
  return [...known.map((member) => ({ ...member, reg_time })), ...clientMembers()]
}
