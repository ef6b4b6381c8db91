/*
 * Describes an account, hashes and checks passwords, and supplies the accounts the shop starts
 * with. `hashPassword` serves both new hashes and checks: `checkPassword` calls it again with the
 * salt taken from the stored text. `seedAccounts` lists the logins by username, and `seedMembers`
 * holds the accounts behind them, so a username changed in one must be changed in the other.
 */
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

/** An account: a customer or one of the shop's own staff. */
export interface Member {
  member_id: number
  username: string
  /** Salt and hash. */
  password: string
  nickname: string
  realname: string
  mobile: string
  role: 'customer' | 'salesman' | 'agent'
  /** The customer's salesman. */
  parent_id?: number
  /** The member who invited this one. */
  source_member?: number
  /** The customer's type of business, and the delivery address. */
  member_label_name?: string
  full_address?: string
  address?: string
}

/**
 * The result is the salt, a colon and the hash. With the default salt that makes 32 + 1 + 64 = 97
 * characters. scrypt receives the salt as hex text, not as the bytes behind it, which is why the
 * stored text can be reused as it is.
 */
export function hashPassword(password: string, salt = randomBytes(16).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`
}

/**
 * `stored` must come from `hashPassword`, since `timingSafeEqual` throws if the two buffers differ
 * in length.
 */
export function checkPassword(password: string, stored: string): boolean {
  const [salt = ''] = stored.split(':')
  return timingSafeEqual(Buffer.from(hashPassword(password, salt)), Buffer.from(stored))
}

/**
 * Used both for the listed logins and for the hash in `seedMembers`, which keeps the two in step.
 */
const password = 'mall2026'

/** Accounts to log in with. */
export const seedAccounts = [
  { who: '客户，资质已审核', username: 'kangning', password },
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

/**
 * Ids are fixed by hand and must stay unique. The `parent_id` of 15 refers to the salesman in this
 * same list. The colleagues count up from 17, giving 17 to 19, because 16 belongs to the agent.
 */
export function seedMembers(): Member[] {
  // Hashed once for all accounts, because scrypt is slow by design. They therefore share one salt
  // and hash.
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
