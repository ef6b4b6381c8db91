/*
 * Derives past account movements from existing records and adds sample recharges and withdrawals.
 * Rewards, refunds and point exchanges of each customer become entries for shop.wallets.book;
 * after that, customer 101 gets the recharges and the withdrawals. Members, orders and exchanges
 * must be filled before this runs, or their entries are missing.
 */
import { toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { customerCard } from '../member/levels/cards.ts'
import { rewardsFor } from '../orders/moves.ts'
import { isToBalance } from '../orders/refund/life.ts'
import { casesIn } from '../orders/refund/refund.ts'
import type { ShopState } from '../state.ts'
import type { Entry } from './ledger.ts'
import { credit, packages } from './recharges.ts'

const day = 24 * 3600

type PastEntry = Omit<Entry, 'member_id'>

/** The entries for a customer's orders and refunds. */
function entriesOfOrders(shop: ShopState, { member_id }: Member): PastEntry[] {
  const orders = shop.orders.of(member_id)
  // Rewards are dated by the order's completion; an order without that event gives none.
  const rewards = orders.flatMap((order) => {
    const completed = order.events.find(({ status }) => status === 'completed')
    if (!completed) return []
    return rewardsFor(order).map((reward) => ({ ...reward, create_time: completed.time }))
  })
  const refunds = casesIn(orders).flatMap(({ order, refund }) => {
    const { status, amount, points, log } = refund
    if (status !== 'refunded') return []
    // As the status is refunded, the time of the last log entry counts as the time of the refund.
    const record = {
      from_type: 'refund',
      type_tag: order.order_id,
      create_time: log.at(-1)?.time ?? 0,
    } as const
    // Both entries are made for each refund. If the money didn't go to the balance, the first one
    // has the amount 0.
    return [
      { ...record, account: 'balance' as const, amount: isToBalance(order) ? amount : 0 },
      { ...record, account: 'point' as const, amount: points },
    ]
  })
  return [...rewards, ...refunds]
}

/** The points that a customer spent on exchanges, and those returned for closed ones. */
const entriesOfExchanges = ({ exchanges }: ShopState, { member_id }: Member): PastEntry[] =>
  exchanges
    .filter((exchange) => exchange.buyer.member_id === member_id)
    .flatMap(({ order_id, offer, num, status, create_time, close_time }) => {
      const record = { account: 'point', type_tag: order_id } as const
      const spent = {
        ...record,
        from_type: 'pointexchange',
        amount: -offer.point * num,
        create_time,
      } as const
      // An exchange of 2 at 500 points gives -1000 and, once closed, also 1000 at its closing
      // time. Both movements stay visible and their sum is 0.
      if (status !== 'closed') return [spent]
      return [
        spent,
        { ...record, from_type: 'pointexchangerefund', amount: offer.point * num, create_time: close_time },
      ]
    })

/** The recharges of customer 101, with their age in days. */
const recharges: [face_value: string, age: number][] = [
  ['10000.00', 75],
  ['3000.00', 12],
]

/**
 * The same details as in the first account of 101 in bankAccounts.ts, under other field names. A
 * change there doesn't reach this copy.
 */
const card = {
  transfer_type: 'bank',
  realname: '周康宁',
  mobile: '13800000101',
  bank_name: '示例银行示例市城西支行',
  account_number: '6200 0000 0000 0101',
}

/** Fills the ledger up to the shop's start, from the records of the other subjects. */
export function createWalletHistory(shop: ShopState) {
  const now = Math.floor(Date.now() / 1000)
  for (const member of shop.members.filter(({ role }) => role === 'customer')) {
    // The entries are grouped by kind, not sorted by time; create_time tells when each one
    // happened.
    const past = [...entriesOfOrders(shop, member), ...entriesOfExchanges(shop, member)]
    for (const entry of past) shop.wallets.book(member, entry)
  }

  // Member 105 is the second account of customer 101.
  const cardHolder = shop.members.find(({ member_id }) => member_id === 105)
  if (cardHolder) shop.cards.extend(cardHolder, customerCard, 'quarter')

  const customer = shop.members.find(({ member_id }) => member_id === 101)
  if (!customer) return
  for (const [face_value, age] of recharges) {
    // Compares strings, so a value must be written just as in packages. Without a match the
    // recharge is skipped silently.
    const offer = packages.find((other) => other.face_value === face_value)
    if (offer) credit(shop, customer, offer, now - age * day)
  }
  const withdraw = (amount: number, age: number) =>
    shop.withdrawals.apply(customer, toCents(amount), card, now - age * day)
  // Each outcome comes a day after its application: 61 and 60 days ago, 33 and 32, 31 and 30. The
  // recharge of 10000.00, 75 days ago, precedes them all.
  shop.withdrawals.pay(withdraw(3000, 61), now - 60 * day)
  shop.withdrawals.refuse(customer, withdraw(600, 33), '收款户名与客户信息不一致', now - 32 * day)
  shop.withdrawals.pay(withdraw(860, 31), now - 30 * day)
  // Neither paid nor refused here, so yesterday's application stays open.
  withdraw(500, 1)
}
