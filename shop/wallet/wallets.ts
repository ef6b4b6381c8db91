import type { Member } from '../account/members.ts'

/** A customer's level, balances, points and coupons. */
interface Wallet {
  member_level_name: string
  balance: string
  balance_money: string
  point: number
  coupons: number
}

const wallets: Partial<Record<number, Wallet>> = {
  101: {
    member_level_name: '金牌客户',
    balance: '126.50',
    balance_money: '8640.00',
    point: 12680,
    coupons: 6,
  },
}

/** With the gifts for registering. */
const newcomer: Wallet = {
  member_level_name: '普通客户',
  balance: '0.00',
  balance_money: '10.00',
  point: 200,
  coupons: 2,
}

const staff: Wallet = { ...newcomer, member_level_name: '', balance_money: '0.00', point: 0, coupons: 0 }

export function createWallets() {
  const byMember = new Map<number, Wallet>()
  const first = ({ member_id, role }: Member) =>
    role === 'customer' ? (wallets[member_id] ?? newcomer) : staff

  return {
    /** The member's own, which may be changed. */
    of(member: Member): Wallet {
      const wallet = byMember.get(member.member_id) ?? { ...first(member) }
      byMember.set(member.member_id, wallet)
      return wallet
    },
  }
}
