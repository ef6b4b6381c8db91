/*
 * Answers the app's requests about a member's accounts: what they hold, the kinds of sources, a
 * sum over a period and a page of entries. The figures come from `shop.wallets`. Sum and page
 * narrow the result of `entriesOf` step by step and convert with `valueOf` at the end, so the
 * filters work on ledger amounts while the app receives yuan, points or growth.
 */
import { accountInfo, accountPage, accountSources, accountSum } from '../../src/features/wallet/contract.ts'
import { dateText } from '../../src/services/time.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { remarkOf, sources, sourcesOf, type Entry } from './ledger.ts'

/** What the app shows for an entry: yuan, points or growth. */
const valueOf = ({ account, amount }: Entry) =>
  account === 'point' || account === 'growth' ? amount : amount / 100

/**
 * Splits the names that the app sends in one field: 'balance,point' gives ['balance', 'point'].
 */
const accountsIn = (account_type = '') => account_type.split(',')

export const ledgerRoutes = [
  on(accountInfo, ({ fields, shop, member }) => {
    const asked = accountsIn(fields.account_type)
    const accounts = Object.entries(shop.wallets.of(member())).filter(([name]) => asked.includes(name))
    return ok(Object.fromEntries(accounts))
  }),

  on(accountSources, () =>
    ok(undefined, {
      balance: sourcesOf('balance'),
      balance_money: sourcesOf('balance_money'),
      point: sourcesOf('point'),
    }),
  ),

  on(accountSum, ({ fields, shop, member }) => {
    const { query_type, from_type = '0', start_time, end_time } = fields
    // A missing or unreadable time leaves its side of the period open. An end of 0 also means no
    // end.
    const from = Number(start_time) || 0
    const to = Number(end_time) || Infinity
    // Without a `query_type`, the app asks for what was received.
    const sign = query_type === 'pay' ? -1 : 1
    // The sum keeps its sign: payments of -500 and -250 cents give -7.5, not 7.5.
    const sum = shop.wallets
      .entriesOf(member(), accountsIn(fields.account_type))
      .filter((entry) => from_type === '0' || entry.from_type === from_type)
      .filter(({ amount, create_time }) => amount * sign > 0 && create_time >= from && create_time <= to)
      .reduce((total, entry) => total + valueOf(entry), 0)
    return ok(sum)
  }),

  on(accountPage, ({ fields, shop, member }) => {
    const { from_type = '0', date = '', related_id } = fields
    // A `related_id` that is missing, 0 or not a number doesn't filter. `date` is compared as a
    // prefix, so a shorter one covers a longer period. The ledger counts seconds, whereas `Date`
    // takes milliseconds.
    const entries = shop.wallets
      .entriesOf(member(), accountsIn(fields.account_type))
      .filter((entry) => !Number(related_id) || entry.type_tag === Number(related_id))
      .filter((entry) => from_type === '0' || entry.from_type === from_type)
      .filter(({ create_time }) => dateText(new Date(create_time * 1000)).startsWith(date))
    const rows = entries.map((entry) => ({
      type_name: sources[entry.from_type].type_name,
      remark: remarkOf(entry),
      create_time: entry.create_time,
      account_data: valueOf(entry),
      from_type: entry.from_type,
      type_tag: entry.type_tag,
    }))
    return ok(pageOf(rows, fields))
  }),
]
