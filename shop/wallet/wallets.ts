import { formatCents, toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { registerReward } from '../account/seed.ts'
import type { Entry } from './ledger.ts'

/** A customer's balances, points and growth. */
interface Wallet {
  balance: string
  balance_money: string
  point: number
  growth: number
}

/** What can be paid from accounts. Each kind numbers its ids separately. */
type Payable = 'order' | 'presale' | 'presalefinal' | 'exchangepay'

/** Cents and points. */
interface Spent {
  balance: number
  points: number
}

/** `create_time` is now by default. */
type Change = Omit<Entry, 'member_id' | 'create_time'> & { create_time?: number }

const twoYears = 2 * 365 * 24 * 3600

/** Accounts only change by entries in the ledger. The given `members` registered two years ago. */
export function createWallets(members: readonly Member[]) {
  const byMember = new Map<number, Wallet>()
  const ledger: Entry[] = []
  const whenGrown: ((member: Member, amount: number, create_time?: number) => void)[] = []

  /** Customers begin with the gifts for registering. Their money can't be withdrawn. */
  function open(member: Member, create_time?: number): Wallet {
    const wallet = { balance: '0.00', balance_money: '0.00', point: 0, growth: 0 }
    byMember.set(member.member_id, wallet)
    if (member.role === 'customer') {
      const record = { from_type: 'memberregister', type_tag: 0, create_time } as const
      book(member, { ...record, account: 'balance', amount: toCents(registerReward.balance) })
      book(member, { ...record, account: 'point', amount: registerReward.point })
      book(member, { ...record, account: 'growth', amount: registerReward.growth })
    }
    return wallet
  }

  const of = (member: Member) => byMember.get(member.member_id) ?? open(member)

  function book(member: Member, { account, amount, from_type, type_tag, create_time }: Change) {
    if (!amount) return
    const wallet = of(member)
    if (account === 'point' || account === 'growth') wallet[account] += amount
    else wallet[account] = formatCents(toCents(wallet[account]) + amount)
    ledger.push({
      account,
      amount,
      from_type,
      type_tag,
      member_id: member.member_id,
      create_time: create_time ?? Math.floor(Date.now() / 1000),
    })
    if (account === 'growth') for (const follow of whenGrown) follow(member, amount, create_time)
  }

  const balanceOf = (member: Member) => toCents(of(member).balance) + toCents(of(member).balance_money)

  for (const member of members) open(member, Math.floor(Date.now() / 1000) - twoYears)

  return {
    of: (member: Member): Readonly<Wallet> => of(member),
    book,
    /** Called when a customer's growth changes. */
    whenGrown,
    /** The newest first. */
    entriesOf(member: Member, accounts: readonly string[]): Entry[] {
      // Opens the wallet of a new member, which books the first entries.
      of(member)
      return ledger
        .filter(({ member_id, account }) => member_id === member.member_id && accounts.includes(account))
        .reverse()
        .sort((one, other) => other.create_time - one.create_time)
    },
    /** What a member can pay with, in cents. */
    balanceOf,
    /** Pays for an order, first with the money that can't be withdrawn. A point is worth a cent. */
    payOrder(member: Member, order_id: number, { balance, points }: Spent, from_type: Payable = 'order') {
      const refunded = Math.min(balance, toCents(of(member).balance))
      const record = { from_type, type_tag: order_id }
      book(member, { ...record, account: 'balance', amount: -refunded })
      book(member, { ...record, account: 'balance_money', amount: refunded - balance })
      book(member, { ...record, from_type: 'pointcash', account: 'point', amount: -points })
    },
    /** Gives back everything that was paid for an order. */
    returnOrder(member: Member, order_id: number, source: Payable = 'order') {
      const sources = source === 'order' ? [source, 'pointcash'] : [source]
      const entries = ledger.filter(
        ({ from_type, type_tag }) => sources.includes(from_type) && type_tag === order_id,
      )
      for (const entry of entries) {
        book(member, { ...entry, amount: -entry.amount, create_time: undefined })
      }
    },
  }
}

export type Wallets = ReturnType<typeof createWallets>
