import type { Unfound } from '@/features/member/doubts'
import { optional, readAs } from '@/platform/json'
import { within } from '@/platform/wait'
import { endpoint, typed } from '@/services/endpoint'
import { everyRow } from '@/services/everyRow'
import { request } from '@/services/request'
import type { Route } from '@/services/routeTable'
import { timeStampTurnTime } from '@/services/time'

const record: Record<string, unknown> = {}

/**
 * Where the shop lists an order, and what tells it from the others there. By that it is found when the answer to its creation got
 * lost, also after a reload of the app.
 */
export const noListing = {
  path: '',
  /** The screen where its customer finds it. */
  shownAt: '/pages/order/list/list',
  /** What the list is asked by. */
  fields: record,
  /** Another list where it may stand instead. */
  also: optional({ path: '', fields: record }),
  /** Names the field with the order's id, which is 0 as long as there is no order. */
  id: '',
  /** Names the field with what its creation would have answered. Not every list has it. */
  answer: 'out_trade_no',
  /** Numbers that it has in common with what was sent. */
  like: record,
  /** Its lines, which are among its `order_goods`. */
  goods: [{ sku_id: 0, num: 0 }],
  /** The ids that were listed before it was sent; absent when the shop didn't tell in time. */
  known: optional([0]),
  /** Names the field with the time when it was made. Not every list has it. */
  time: '',
  /** The shop's time when it proposed the order, in seconds. Without `known`, what was made later is new. */
  proposed: 0,
}
type Listing = typeof noListing
export type OrderListing = Pick<Listing, 'path' | 'fields' | 'id'> & Partial<Listing> & { shownAt?: Route }

/** In seconds: a request may take a minute to fail. */
const patience = 10

/** What a list has now; a record alone counts as one row. Absent when the shop doesn't tell. */
async function listed({ path, fields }: Pick<Listing, 'path' | 'fields'>) {
  const list = endpoint(path, { strict: true, needs: true, fields: typed<object>(), data: record })
  const { data: rows } = await everyRow(async (page) => {
    const { data, ...reply } = await request(list, { ...fields, ...page })
    return { ...reply, data: { list: 'list' in data ? readAs(data.list, [record]) : [data] } }
  })
  return rows
}

/** The rows among which it would stand, and whether these are all: the shop may not tell them within so many seconds. */
async function rowsOf(
  { also, ...place }: Pick<Listing, 'path' | 'fields'> & Partial<Listing>,
  seconds: number,
) {
  const lists = await Promise.all(
    [place, ...(also ? [also] : [])].map((each) => within(seconds, listed(each))),
  )
  return { rows: lists.flatMap((rows) => rows ?? []), areAll: !lists.includes(undefined) }
}

const idOf = (row: Record<string, unknown>, { id }: Pick<Listing, 'id'>) => readAs(row[id], 0)

/** Notes what is listed, right before an order is sent. A long or slow list isn't waited for if it tells times. */
export async function noteListed(place: OrderListing): Promise<Listing> {
  const { rows, areAll } = await rowsOf(place, place.time ? 2 : patience)
  const known = areAll ? rows.map((row) => idOf(row, place)) : undefined
  return { ...noListing, also: undefined, goods: [], ...place, known }
}

const numOf = (goods: Listing['goods'], sku_id: number) =>
  goods.reduce((sum, line) => sum + (line.sku_id === sku_id ? line.num : 0), 0)

/** Whether so many were ordered, on one line or several. One more line of the same may be a gift. */
const hasOrdered = (lines: Listing['goods'], sku_id: number, num: number) =>
  numOf(lines, sku_id) === num || lines.some((line) => line.sku_id === sku_id && line.num === num)

function isAlike(row: Record<string, unknown>, { like, goods }: Listing) {
  const lines = readAs(row.order_goods, noListing.goods)
  return (
    Object.entries(like).every(([name, value]) => Number(row[name]) === Number(value)) &&
    goods.every(({ sku_id }) => hasOrdered(lines, sku_id, numOf(goods, sku_id)))
  )
}

/**
 * Looks for the order that wasn't listed before. Resolves with what its creation would have answered, or an empty text where the
 * list doesn't have that. Nobody can tell it from others when the shop tells its lines or points in another way.
 */
export async function findListed(listing: Listing): Promise<{ answer: string } | Unfound> {
  const { known, time, proposed, answer } = listing
  const timeOf = (row: Record<string, unknown>) => readAs(row[time], 0)
  const { rows, areAll } = await rowsOf(listing, patience)
  const added = rows.filter((row) => {
    const id = idOf(row, listing)
    return id !== 0 && (known ? !known.includes(id) : !timeOf(row) || timeOf(row) >= proposed)
  })
  const order = added.find((row) => (known || timeOf(row)) && isAlike(row, listing))
  if (order) return { answer: readAs(order[answer], '') }
  if (!areAll) return 'silent'
  return added.length ? 'untellable' : 'nothing'
}

const hour = 3600

/**
 * The orders of these days, among which ordinary ones stand, and those of most promotions. What a salesman has ordered for the
 * customer with this name stands among those of his customers; if it is `maybeOwn`, it may also stand among his own.
 */
export function ordinaryListing(
  goods: Listing['goods'],
  proposed: number,
  customer?: string,
  maybeOwn = false,
): OrderListing {
  const fields = {
    order_status: 'all',
    order_id: 0,
    // It may be tomorrow already where the phone is.
    start_time: timeStampTurnTime(proposed - 6 * hour, true),
    // The last day may count or not.
    end_time: timeStampTurnTime(proposed + 48 * hour, true),
  }
  const own = { path: '/api/order/lists', fields }
  return {
    ...(customer === undefined
      ? { ...own, shownAt: '/pages/order/list/list' }
      : {
          path: '/api/FenxiaoAgent/getAgentOrderList',
          shownAt: '/tosubcontract/customerorder/list/list',
          fields: { ...fields, order_no: '', nicknameMobile: customer, erpUidCode: '' },
          also: maybeOwn ? own : undefined,
        }),
    id: 'order_id',
    goods: goods.map(({ sku_id, num }) => ({ sku_id, num })),
    time: 'create_time',
    proposed,
  }
}
