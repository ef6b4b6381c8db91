import type { CustomerType, RegisterConfig } from '../../src/features/account/contract.ts'
import type { RegisterReward } from '../../src/features/account/reward/contract.ts'
import type { Member } from './members.ts'
import { hashPassword } from './passwords.ts'

export const registerConfig: RegisterConfig = {
  register: 'username',
  login: 'mobile,username',
  pwd_len: 8,
  pwd_complexity: 'number,letter',
  third_party: 0,
  bind_mobile: 0,
}

export const customerTypes: CustomerType[] = [
  '单体药店',
  '连锁药店',
  '诊所',
  '乡镇卫生院',
  '社区卫生服务中心',
  '民营医院',
  '医药公司',
].map((label_name, index) => ({ label_id: index + 1, label_name }))

export const registerReward: RegisterReward = {
  point: 200,
  growth: 50,
  balance: '10',
  coupon_list: [
    { coupon_name: '新客满减券', at_least: '300', type: 'reward', discount: '', money: '30' },
    { coupon_name: '中成药折扣券', at_least: '100', type: 'discount', discount: '9.5', money: '' },
  ],
}

const password = 'mall2026'

/** Accounts to log in with. */
export const seedAccounts = [
  { who: '客户，资质已审核', username: 'kangning', password },
  { who: '客户，可采购全部商品', username: 'jiren', password },
  { who: '客户，资质未审核', username: 'xinyuan', password },
  { who: '客户，资质待审核', username: 'baihe', password },
  { who: '销售员', username: 'linxiao', password },
  { who: '全国代理', username: 'quanguo', password },
]

/** More results for the salesman search. */
const colleagues = [
  ['linjiayi', '林佳怡'],
  ['zhaomingyuan', '赵明远'],
  ['heshuting', '何淑婷'],
] as const

export function seedMembers(): Member[] {
  const hashed = hashPassword(password)
  return [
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
    },
    {
      member_id: 105,
      username: 'kangning_xi',
      // The owner switches to this account from his first one.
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
    ...colleagues.map(([username, realname], index) => ({
      member_id: 17 + index,
      username,
      password: hashed,
      role: 'salesman' as const,
      nickname: realname,
      realname,
      mobile: `138000000${17 + index}`,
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
}
