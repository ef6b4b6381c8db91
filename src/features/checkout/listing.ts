import { optional, readAs } from '@/platform/json'
import { wait } from '@/platform/wait'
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

/** What a list has now; a record alone counts as one row. Absent when the shop doesn't tell within so many seconds. */
function rowsOf({ path, fields }: Pick<Listing, 'path' | 'fields'>, seconds: number) {
  const list = endpoint(path, { strict: true, needs: true, fields: typed<object>(), data: record })
  const all = everyRow(async (page) => {
    const { data, ...reply } = await request(list, { ...fields, ...page })
    return { ...reply, data: { list: 'list' in data ? readAs(data.list, [record]) : [data] } }
  })
  return Promise.race([all.then(({ data }) => data), wait(seconds * 1000).then(() => undefined)])
}

const idOf = (row: Record<string, unknown>, { id }: Pick<Listing, 'id'>) => readAs(row[id], 0)

/** Notes what is listed, right before an order is sent. A long or slow list isn't waited for if it tells times. */
export async function noteListed(place: OrderListing): Promise<Listing> {
  const rows = await rowsOf(place, place.time ? 2 : patience)
  return { ...noListing, goods: [], ...place, known: rows?.map((row) => idOf(row, place)) }
}

const numOf = (goods: Listing['goods'], sku_id: number) =>
  goods.reduce((sum, line) => sum + (line.sku_id === sku_id ? line.num : 0), 0)

/** Whether so many were ordered, on one line or several. One more line of the same may be a gift. */
const hasOrdered = (lines: Listing['goods'], sku_id: number, num: number) =>
  numOf(lines, sku_id) === num || lines.some((line) => line.sku_id === sku_id && line.num === num)

/**
 * Looks for the order that wasn't listed before. Resolves with what its creation would have answered, or an empty text where the
 * list doesn't have that; with false when it isn't there, and absent when nobody can tell.
 */
export async function findListed(listing: Listing): Promise<string | false | undefined> {
  const { known, time, proposed, like, goods, answer } = listing
  const rows = await rowsOf(listing, patience)
  const alike = rows?.filter((row) => {
    const lines = readAs(row.order_goods, noListing.goods)
    return (
      idOf(row, listing) !== 0 &&
      Object.entries(like).every(([name, value]) => Number(row[name]) === Number(value)) &&
      goods.every(({ sku_id }) => hasOrdered(lines, sku_id, numOf(goods, sku_id)))
    )
  })
  const timeOf = (row: Record<string, unknown>) => readAs(row[time], 0)
  const order = alike?.find((row) => (known ? !known.includes(idOf(row, listing)) : timeOf(row) >= proposed))
  if (order) return readAs(order[answer], '')
  return alike?.every((row) => known || timeOf(row)) ? false : undefined
}

const hour = 3600

const ownOrders = { path: '/api/order/lists', shownAt: '/pages/order/list/list' } as const
const customersOrders = {
  path: '/api/FenxiaoAgent/getAgentOrderList',
  shownAt: '/tosubcontract/customerorder/list/list',
} as const

/** The orders of these days, among which ordinary ones stand, and those of most promotions. */
export const ordinaryListing = (
  goods: Listing['goods'],
  proposed: number,
  /** The name of the customer for whom a salesman has ordered. */
  customer?: string,
): OrderListing => ({
  ...(customer === undefined ? ownOrders : customersOrders),
  fields: {
    order_status: 'all',
    order_id: 0,
    // It may be tomorrow already where the phone is.
    start_time: timeStampTurnTime(proposed - 6 * hour, true),
    // The last day may count or not.
    end_time: timeStampTurnTime(proposed + 48 * hour, true),
    ...(customer !== undefined && { order_no: '', nicknameMobile: customer, erpUidCode: '' }),
  },
  id: 'order_id',
  goods: goods.map(({ sku_id, num }) => ({ sku_id, num })),
  time: 'create_time',
  proposed,
})
