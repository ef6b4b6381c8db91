import { formatCents, toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'

/** A customer's level, balances, points and coupons. */
interface Wallet {
  member_level_name: string
  balance: string
  balance_money: string
  point: number
  coupons: number
}

/** Refunds of sales returns, the rest of the balance, and points. */
type Account = 'balance' | 'balance_money' | 'point'

/** A change of an account, in cents or points, and the business record behind it. */
interface Entry {
  member_id: number
  account: Account
  amount: number
  /** The kind of record, such as "order", and its id. */
  from_type: string
  type_tag: number
  /** In seconds. */
  create_time: number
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

/** Accounts only change by entries in the ledger. */
export function createWallets() {
  const byMember = new Map<number, Wallet>()
  const ledger: Entry[] = []
  const first = ({ member_id, role }: Member) =>
    role === 'customer' ? (wallets[member_id] ?? newcomer) : staff

  function of(member: Member): Wallet {
    const wallet = byMember.get(member.member_id) ?? { ...first(member) }
    byMember.set(member.member_id, wallet)
    return wallet
  }

  function book(member: Member, change: Pick<Entry, 'account' | 'amount' | 'from_type' | 'type_tag'>) {
    const { account, amount } = change
    if (!amount) return
    const wallet = of(member)
    if (account === 'point') wallet.point += amount
    else wallet[account] = formatCents(toCents(wallet[account]) + amount)
    ledger.push({ ...change, member_id: member.member_id, create_time: Math.floor(Date.now() / 1000) })
  }

  const balanceOf = (member: Member) => toCents(of(member).balance) + toCents(of(member).balance_money)

  return {
    of: (member: Member): Readonly<Wallet> => of(member),
    book,
    /** What a member can pay with, in cents. */
    balanceOf,
    /** Pays for an order: first with what was refunded, which can't be withdrawn. A point is worth a cent. */
    payOrder(member: Member, order_id: number, { balance, points }: { balance: number; points: number }) {
      const refunded = Math.min(balance, toCents(of(member).balance))
      const record = { from_type: 'order', type_tag: order_id }
      book(member, { ...record, account: 'balance', amount: -refunded })
      book(member, { ...record, account: 'balance_money', amount: refunded - balance })
      book(member, { ...record, account: 'point', amount: -points })
    },
    /** Gives back all that an order has taken. */
    returnOrder(member: Member, order_id: number) {
      const entries = ledger.filter(
        ({ from_type, type_tag }) => from_type === 'order' && type_tag === order_id,
      )
      for (const entry of entries) book(member, { ...entry, amount: -entry.amount })
    },
  }
}
